#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/fight/briefing/MissionInfo.h"

/// While the endless run stands still: on, after a countdown, or back to the menus. The first button decides.
/// Stays on the screen until the race goes on or its scene goes.
class RacingPauseWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override {}
    void OnPaused(bool paused) override;
    const FieldList& Fields() const override;

private:
    void Quit();
    void Continue();
    void CountDown() { countdown->Play({this, &RacingPauseWindow::GoOn}); }
    void GoOn();

    Ref<ui::Button> btn_quit, btn_continue;
    MissionInfo com_info;
    Ref<ui::Transition> show, hide, countdown;
};
