#include "screens/agent/AgentPauseWindow.h"

#include "data/tables/ConfigManager.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(AgentPauseWindow, btn_quit, btn_continue, btn_bag, lab_text_title, text_desc, photo, show, hide)

void AgentPauseWindow::OnAddEvent() {
    const ActivityEntity& mode = ConfigManager::Instance()->lstActivityEntity[1];
    lab_text_title->SetTextId(mode.title);
    text_desc->SetTextId(mode.windowDesc);
    photo->SetIcon("model://photo/modes/agent");
    show->speed = hide->speed = 1.5f;
    OnClick(btn_continue, &AgentPauseWindow::Continue);
    OnClick(btn_quit, [] { ShowPanel(PanelName::ActivityWindow); });
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
}

void AgentPauseWindow::DoShowAnimation() { FairyUIBase::DoShowAnimation(); }

void AgentPauseWindow::Continue() {
    HideAfter(hide, [this] {
        DestoryCurPanel();
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
    });
}
