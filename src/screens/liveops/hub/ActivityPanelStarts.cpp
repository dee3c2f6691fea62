// How the hub begins each mode. One press begins one round, however it is repeated.
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/tables/ConfigManager.h"
#include "rules/agent/AgentMgr.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/liveops/hub/ActivityPanel.h"

namespace {

constexpr int RangeFilm = -8, AgentFilm = -19;

void EnterRange() {
    GameController::Instance()->SetCurTargetEntity(
        ConfigManager::Instance()->GetTargetEntity("Target_01_01"));
    LoadingSceneManager::LoadScene();
}

void EnterRun(AgentMgr::Mode, int) { LoadingSceneManager::LoadScene(); }

} // namespace

void ActivityPanel::StartPlay(ActivityType type) {
    if (LoadingSceneManager::IsLoading())
        return;
    switch (type) {
    case ActivityType::ShootRange: return StartRound(type, RangeFilm, EnterRange);
    case ActivityType::Agent: return StartAgent();
    case ActivityType::AgentLoop: return StartLoop();
    case ActivityType::Racing: HideCurPanel(); return ShowPanel(PanelName::RacingGaragePanel);
    default: return;
    }
}

void ActivityPanel::StartRound(ActivityType type, int film, const std::function<void()>& start) {
    const RoundsLeft rounds = EventMode::Of(type).rounds();
    if (rounds.free > 0)
        return start();
    if (!rounds.NeedsFilm())
        return ShowTip(TranslateText("event_noround"));
    QVSDKManager::Instance()->ShowAdAndVideo(film, WhileAlive([start] {
                                                 if (!LoadingSceneManager::IsLoading())
                                                     start();
                                             }));
}

void ActivityPanel::StartAgent() {
    const auto start = [region = agent_Normal_Region_] { EnterRun(AgentMgr::Mode::NORMAL, region); };
    if (TestNeed::Instance()->noGuid)
        return start();
    if (!ShowGearFirst())
        StartRound(ActivityType::Agent, AgentFilm, start);
}

/// Somebody who has never looked at his gear is sent there once.
bool ActivityPanel::ShowGearFirst() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    if (times.GetGameTipTimes("tip032") != 0 || times.GetGameTipTimes("tip029") != 0)
        return false;
    GuidManager::Instance()->ShowGameTipWindow(
        "tip032", WhileAlive([this] { GuidManager::Instance()->ShowGuidPanel_New(btn_equipment); }));
    times.SetGameTipTimes("tip032");
    return true;
}

void ActivityPanel::StartLoop() {
    ItemManager::Instance()->Cost(
        ItemType::Ticket, 1, [] { EnterRun(AgentMgr::Mode::LOOP, 1); },
        [] { ShowPanel(PanelName::TicketWindow); });
}
