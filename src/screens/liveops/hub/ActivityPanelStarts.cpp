// How the hub begins each mode. One press begins one round, however it is repeated.
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/agent/AgentStart.h"
#include "rules/economy/EntryFee.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TargetManager.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/liveops/hub/ActivityPanel.h"

namespace {

// Asks about loading again, because after a film it runs later than the check in StartPlay. The
// target must be set before the scene is loaded.
void EnterRange() {
    if (LoadingSceneManager::IsLoading())
        return;
    GameController::Instance()->SetCurTargetEntity(
        ConfigManager::Instance()->GetTargetEntity("Target_01_01"));
    LoadingSceneManager::LoadScene();
}

} // namespace

void ActivityPanel::StartPlay(ActivityType type) {
    if (LoadingSceneManager::IsLoading())
        return;
    switch (type) {
    case ActivityType::ShootRange: return StartRange();
    case ActivityType::Agent: return StartAgent();
    case ActivityType::AgentLoop: return StartLoop();
    // Racing starts no round here; its garage opens first.
    case ActivityType::Racing: return ShowPanel(PanelName::RacingGaragePanel);
    default: return;
    }
}

void ActivityPanel::StartRange() {
    constexpr int film = -8;
    const TargetManager& range = *TargetManager::Instance();
    // Free rounds are used up before a film is offered. After the film the round is paid for first
    // and entered second; with neither way left, only a tip appears.
    if (range.FreeRounds() > 0)
        EnterRange();
    else if (range.NeedsFilm())
        QVSDKManager::Instance()->ShowAdAndVideo(film, [] {
            TargetManager::Instance()->PayByFilm();
            EnterRange();
        });
    else
        ShowTip(TranslateText("event_noround"));
}

void ActivityPanel::StartAgent() {
    // With noGuid the run begins directly, past both the look at the gear and AgentStart::Play.
    if (TestNeed::Instance()->noGuid)
        return AgentStart::Begin(AgentMgr::Mode::NORMAL, agent_Normal_Region_);
    if (!ShowGearFirst())
        AgentStart::Play(agent_Normal_Region_, *mainUI);
}

/// Somebody who has never looked at his gear is sent there once.
bool ActivityPanel::ShowGearFirst() {
    // The tip is tried only if tip029 has never been counted. A true result ends this press, and
    // StartAgent begins no run.
    return VariousTimesManager::Instance()->GetGameTipTimes("tip029") == 0 &&
           GuidManager::Instance()->TellOnce(
               "tip032", WhileAlive([this] { GuidManager::Instance()->ShowGuidPanel_New(btn_equipment); }));
}

void ActivityPanel::StartLoop() {
    // The ticket is asked for inside the callback of WithRifle, so none is taken before that step
    // lets the run go on. If the fee can't be paid, the ticket window opens instead.
    AgentStart::WithRifle([] {
        EntryFee::Pay(
            ItemType::Ticket, 1, [] { AgentStart::Begin(AgentMgr::Mode::LOOP); },
            [] { ShowPanel(PanelName::TicketWindow); });
    });
}
