#include "screens/agent/AgentSuccessWindow.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "rules/agent/AgentMgr.h"

FIELDS(AgentSuccessWindow, EventType, run, SuccessLihua, text_score, damage, kill, headshot, rocket, revive,
       prop, list_reward, btn_bag, btn_next, btn_quit)

namespace {

bool IsRun() { return GameController::Instance()->missionType == MissionType::Agent; }
AgentMgr& Agent() { return *AgentMgr::Instance(); }
bool IsRunOver() { return !Agent().CurAgentMission || Agent().CurAgentMission->CheckComplete(); }

} // namespace

void AgentSuccessWindow::OnAddEvent() {
    SuccessLihua->Animate("ui://UISpine/SuccessLihua", "yanhua", true);
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
    OnClick(btn_quit, &AgentSuccessWindow::Quit, UISound::Cancel);
    OnDecision(btn_next, &AgentSuccessWindow::Next);
}

void AgentSuccessWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    AudioManager::Instance()->StopMusic();
    AudioManager::Instance()->PlaySound(UISound::Win);
    EventType->Turn(IsRun() ? "agent" : "racing");
    if (IsRun())
        ShowRun();
}

void AgentSuccessWindow::ShowRun() {
    using enum AgentStatisticsType;
    EngineNotifications::RaiseBagShow();
    Agent().PlayerState = AgentState::Victory;
    text_score->SetText(Agent().GetScore(true));
    const auto show = [](const ui::Child<ui::Text>& text, AgentStatisticsType what) {
        text->SetText(Agent().GetStatistics(what));
    };
    show(damage, Damage);
    show(kill, Kill);
    show(headshot, HeadKill);
    show(rocket, SpecialWeaponKill);
    show(revive, Revive);
    show(prop, PropKill);
    run->Turn(IsRunOver() ? "whole" : "open");
    ShowRunRewards(list_reward);
}

void AgentSuccessWindow::Next() {
    if (GameController::Instance()->missionCtrl)
        GameController::Instance()->missionCtrl->SetCurMissionState(MissionState::None);
    if (IsRun() && !IsRunOver()) {
        AfterFrames(1, &AgentSuccessWindow::HideCurPanel);
        LoadingSceneManager::LoadScene();
        Agent().PlayerState = AgentState::Idle;
        return;
    }
    if (IsRun())
        Agent().CollectReward();
    LoadingSceneManager::LoadUI(PanelName::ActivityPanel);
}

/// The way out of a run asks first.
void AgentSuccessWindow::Quit() {
    if (IsRun())
        ShowPanel(PanelName::ActivityWindow);
    else
        LoadingSceneManager::LoadUI(PanelName::ActivityPanel);
}
