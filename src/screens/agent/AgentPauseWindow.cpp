/*
 * Lets the player resume, open the bag or ask to quit while a fight is paused. Quitting goes
 * through ActivityWindow, which can also resume the fight and hide this panel.
 */
#include "screens/agent/AgentPauseWindow.h"

#include "core/PanelName.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(AgentPauseWindow, btn_quit, btn_continue, btn_bag, com_info, show, hide)

void AgentPauseWindow::OnAddEvent() {
    show->speed = hide->speed = 1.5f;
    OnClick(btn_continue, &AgentPauseWindow::Continue);
    OnClick(btn_quit, [] { ShowPanel(PanelName::ActivityWindow); });
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
}

void AgentPauseWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    com_info.Show();
}

void AgentPauseWindow::Continue() {
    // The fight returns to Sniping after the hide transition, not at the click, and a missing
    // mission is passed over.
    HideAfter(hide, [this] {
        DestoryCurPanel();
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
    });
}
