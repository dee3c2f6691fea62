#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/progress/offers/CardMgr.h"
#include "screens/agent/cards/ActivityCardItem.h"

/// The choice between two fights of a run: three cards are dealt. One is free, each further one costs a film;
/// and for a film there is a new hand, until the first one is taken. What a card does shows at once.
class ActivityRandomWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    // The hand
    void Deal();
    void DealCard(int index, bool isNew);
    void TurnedUp(int index);
    void Refresh();
    bool CanTake(int index) const;
    void Press(int index);
    void Take(int index);
    void FlyToBag(int index);
    void Landed();
    void SetInReach(bool isInReach);
    void ShowOffers();
    ActivityCardItem* CardAt(int index) const;

    // What the cards have done
    void ShowBars();
    void AddHpAction();
    void RefreshArmor();

    void OnClose();

    Ref<ui::List> list_ranAtt, list_bullet;
    Ref<ui::Button> btn_refresh, btn_close, btn_bag;
    Ref<ui::Object> text_desc;
    Ref<ui::ProgressBar> bar_hp, bar_armor;
    Ref<ui::Holder> graph_hpeffect_1, graph_fulleffect;
    Ref<ui::Controller> Agent; ///< health, armour
    Ref<ui::Transition> close;

    CardMgr::Cards hand_;
    int taken_ = 0;
    bool isBusy_ = true; ///< cards turn or fly
    std::array<bool, 3> isTaken_{};
};
