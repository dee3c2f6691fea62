#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// What is to be done, and whom it is about. The fight begins when this window has gone.
class MissionBiefingPanel : public FairyUIBase {
public:
    Ref<ui::Button> btn_start, btn_gps, btn_ontrial;
    Ref<ui::Group> Com_info;
    ui::Child<ui::Text> text_title{"Com_info.text_title"}, text_desc{"Com_info.text_desc"};
    ui::Child<ui::Loader> lab_com{"Com_info.lab_com"}; ///< the wanted man's photo
    Ref<ui::Controller> con_Gps, course;
    Ref<ui::Transition> show, hide;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowTexts();
    void StartMission();
    void TryGiveGps();
    void UseGpsSuccess();
    void GoToWeapons();
    Routine SkipOnFirstDay();

    bool gpsFree_ = false;
    bool isLeaving_ = false; ///< hides, and the fight will begin
};
