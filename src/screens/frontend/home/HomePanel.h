#pragma once

#include "screens/frontend/home/Balloon.h"
#include "screens/frontend/home/Extras.h"
#include "screens/frontend/home/Terrace.h"

/// The hub: Robin on his terrace, and everything one press away. At each show it opens what wants to be seen,
/// one window after the other, and then lets the hand point if a lesson waits.
class HomePanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnDisabled() override { terrace_.Hide(); }
    void OnDestroyed() override { terrace_.End(); }
    const FieldList& Fields() const override;

private:
    void JoinWays();
    void JoinFigure();
    void PlayAgent();

    void ShowWays();
    void ShowBoxes();
    void CountBoxes(ItemType, int) { ShowBoxes(); }
    void ShowDays();
    void DressFigure() { terrace_.Dress(); }
    void ArmFigure() { terrace_.Arm(); }

    // What opens by itself. Each answers whether it did.
    bool OfferWeapon();
    bool OfferExchange();
    bool OfferFair();
    bool OfferPass();
    bool PointAtFirstRifle();

    Ref<ui::Object> graph_hudtouch, figure, btn_campaign, btn_agent;
    Way btn_weapon, btn_upgrade, btn_equip, btn_activity, btn_sugarshop, btn_sign, btn_christmas;
    Extras extras;
    Balloon balloon;

    Terrace terrace_;
    bool isGreeting_ = false; ///< something may still open by itself
    bool isExchangeDue_ = true;
};
