/*
 * Declares the pause window, whose mission info is shown anew at each opening and whose hide
 * transition runs before the fight resumes.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/fight/briefing/MissionInfo.h"

/// While a run stands still.
class AgentPauseWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Continue();

    Ref<ui::Button> btn_quit, btn_continue, btn_bag;
    MissionInfo com_info;
    Ref<ui::Transition> show, hide;
};
