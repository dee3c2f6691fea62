#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/fight/briefing/MissionInfo.h"

/// What is to be done, and whom it is about. The fight begins when this window has gone.
class MissionBiefingPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowWeaponsButton();
    void StartMission();
    void BeginFight();
    bool TeachMarks();
    void GiveGps();
    void AskForGps();
    void UseGpsSuccess();
    void GoToWeapons();
    Routine CheckTutorial();

    Ref<ui::Button> btn_start, btn_gps, btn_ontrial, btn_pause;
    MissionInfo Com_info;
    Ref<ui::Controller> con_Gps, hint, course;
    Ref<ui::Transition> hide;
    bool gpsFree_ = false;
    bool isStartPressed_ = false;
};
