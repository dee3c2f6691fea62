/*
 * Shows what a run has earned and offers to leave, revive or go on. The buttons follow AgentMgr's
 * PlayerState, which the success and failed windows set before this one is opened from them.
 * Leaving, reviving and continuing act once the closing transition is through, and each then
 * destroys the panel.
 */
#include "screens/agent/ActivityWindow.h"

#include "app/loading/LoadingSceneManager.h"
#include "core/DebugUtil.h"
#include "core/PanelName.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/services/QVSDKManager.h"
#include "screens/agent/RunWays.h"

FIELDS(ActivityWindow, btn_close, btn_quit, btn_re, btn_next, text_desce, lab_empty, list_reward, close)

namespace {

AgentMgr& Run() { return *AgentMgr::Instance(); }

} // namespace

void ActivityWindow::OnAddEvent() {
    // Closing leaves PlayerState and the window beneath as they were.
    OnClick(
        btn_close, [this] { HideAfter(close, &ActivityWindow::DestoryCurPanel); }, UISound::Cancel);
    OnClick(btn_quit, [this] {
        HideAfter(close, [this] {
            RunWays::Leave();
            HidePanel(PanelName::AgentPauseWindow);
            DestoryCurPanel();
        });
    });
    OnClick(btn_re, [this] {
        DebugUtil::LogTrace("失败执行的逻辑");
        // The film's callback is bound to this window's life, because Revive plays a transition of
        // the window.
        QVSDKManager::Instance()->ShowAdAndVideo(RunWays::RevivalFilm, WhileAlive([this] { Revive(); }));
    });
    OnClick(btn_next, [this] { HideAfter(close, &ActivityWindow::Continue); });
}

void ActivityWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const bool isEmpty = Run().ReturnAllRewardList().empty();
    lab_empty->SetVisible(isEmpty);
    text_desce->SetVisible(!isEmpty);
    ShowRunRewards(list_reward);
    // After a failure with no revivals left, neither this button nor the next one shows, which
    // leaves quitting or closing.
    btn_re->SetVisible(Run().PlayerState == AgentState::Fail && RunWays::RevivalsLeft() > 0);
    btn_next->SetVisible(Run().PlayerState == AgentState::Idle || Run().PlayerState == AgentState::Victory);
}

void ActivityWindow::Revive() {
    HideAfter(close, [this] {
        RunWays::Revive();
        DestoryCurPanel();
    });
}

/// Back into the fight, or on to the next turn.
void ActivityWindow::Continue() {
    // Reads the old state and resets it to Idle in one go. Victory loads the next scene, and any
    // other state takes the way back into the paused fight.
    if (std::exchange(Run().PlayerState, AgentState::Idle) == AgentState::Victory) {
        HidePanel(PanelName::AgentSuccessWindow);
        LoadingSceneManager::LoadScene();
    } else {
        HidePanel(PanelName::AgentPauseWindow);
        // There may be no current mission, and then just the windows close.
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
    }
    DestoryCurPanel();
}
