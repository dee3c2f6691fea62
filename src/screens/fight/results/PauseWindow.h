#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/fight/briefing/MissionInfo.h"

/// While the fight stands still: on, again for what the mode asks, or back. The first button decides.
class PauseWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(hide); }
    const FieldList& Fields() const override;

private:
    void Continue();
    void Restart();
    void Quit();

    Ref<ui::Button> btn_continue, btn_restart, btn_quit;
    ui::Child<ui::Group> restart_price{"btn_restart.price"};
    MissionInfo com_info;
    Ref<ui::Transition> show, hide;
};
