#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// What is to be done, and whom it is about. The fight begins when this window has gone.
class MissionBiefingPanel : public FairyUIBase {
public:
    Ref<ui::Button> btn_start, btn_gps, btn_ontrial;
    Ref<ui::Group> Com_info;
    Ref<ui::Controller> con_Gps, course;
    Ref<ui::Transition> show, hide;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void StartMission();
    void TryGiveGps();
    void UseGpsSuccess();
    void GoToWeapons();
    Routine SkipOnFirstDay();

    bool gpsFree_ = false;
    bool isLeaving_ = false; ///< hides, and the fight will begin
};
