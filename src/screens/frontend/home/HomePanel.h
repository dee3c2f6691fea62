/*
 * Declares the hub, which owns its terrace, its tiles and its balloon as plain members. Showing
 * refreshes them, hiding rests the terrace, and destruction ends it.
 */
#pragma once

#include "screens/frontend/home/Balloon.h"
#include "screens/frontend/home/Extras.h"
#include "screens/frontend/home/Terrace.h"

/// The hub: Robin on his terrace, and everything one press away.
class HomePanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override { terrace_.Hide(); }
    // The terrace lives across scenes, so a change of scene would not remove it; the panel has to.
    void OnDestroyed() override { terrace_.End(); }
    const FieldList& Fields() const override;

private:
    void JoinWays();
    void JoinFigure();
    void PlayAgent();

    void ShowWays();
    void ShowAgent();
    void ShowBoxes();
    // What changed and by how much is ignored; the boxes are simply counted again.
    void CountBoxes(ItemType, int) { ShowBoxes(); }
    void ShowDays();
    void DressFigure() { terrace_.Dress(); }
    void ArmFigure() { terrace_.Arm(); }

    // What comes by itself. Each answers whether it did.
    static bool OfferWeapon();
    bool OfferExchange();
    static bool OfferFair();
    bool OfferPass();
    bool PointAtFirstRifle();
    bool PointAtNewDoor();

    Ref<ui::Object> graph_hudtouch, figure, btn_campaign;
    Ref<ui::Button> btn_agent;
    Way btn_weapon, btn_upgrade, btn_equip, btn_activity, btn_sugarshop, btn_sign, btn_christmas, btn_masks;
    Extras extras;
    Balloon balloon;

    Terrace terrace_;
    // Spent at the first OfferExchange, whatever comes of it.
    bool isExchangeDue_ = true;
};
