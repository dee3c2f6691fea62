#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/Navigation.h"
#include "screens/frontend/map/Demands.h"

/// What the weapon in hand lacks in the level, what that means there, and what would help at which price.
/// Opened by `ShowLevelTipPanel`, whose `yesAction` begins the level all the same.
class LevelTipPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowAdvice(const Readiness& ready);
    void StartAnyway();
    void Improve();

    Ref<ui::Button> btn_quit, btn_start, btn_improve;
    Ref<ui::Text> text_info, text_advice, text_work;
    Ref<ui::Group> price, work; ///< what would help costs coins, and the gunsmith needs his time
    ui::Cells<DemandLine> list_demands;
    Ref<ui::Controller> advice, best; ///< what would help; which answer is the best
    TipItem item_;
};

struct LevelEquipTipWindowItem {
    const MissionEntity* entity = nullptr;
    PanelAction yesAction{}; ///< begins the level all the same
};

/// The worn gear gives too little health for the level.
class LevelEquipTipWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void StartAnyway();
    void GoToGear();

    Ref<ui::Button> btn_quit, btn_start, btn_improve;
    DemandLine health;
};
