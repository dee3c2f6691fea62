#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/Navigation.h"
#include "screens/frontend/map/Demands.h"

/// The weapon in hand is too weak for the level. Opened by `ShowLevelTipPanel`, whose `yesAction` begins the
/// level all the same.
class LevelTipPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void StartAnyway();
    void Improve();

    Ref<ui::Button> btn_quit, btn_start, btn_improve;
    ui::Cells<DemandLine> list_demands;
    Ref<ui::Controller> advice;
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
