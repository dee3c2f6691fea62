/*
 * Counts and prices the revivals of a run, brings the player back into a lost fight, or ends the
 * run with its rewards. The state is shared through AgentMgr: playerRePlayTime drives both the
 * number left and the next price.
 */
#include "screens/agent/RunWays.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "gameplay/agent/AgentPlayerCtrl.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/GameEvents.h"
#include "rules/agent/AgentMgr.h"

namespace RunWays {

int RevivalsLeft() { return std::max(0, MostRevivals - AgentMgr::Instance()->playerRePlayTime); }

int RevivalPrice() {
    constexpr std::array prices{10, 20, 40};
    // The clamp keeps the index inside the table: after 0 revivals the price is 10, after 1 it is
    // 20, after 2 or more it is 40.
    const int bought = std::clamp(AgentMgr::Instance()->playerRePlayTime, 0, 2);
    return prices[static_cast<std::size_t>(bought)];
}

void Revive() {
    AgentMgr& run = *AgentMgr::Instance();
    FairyUIManager::Instance()->HidePanelNew(PanelName::AgentFailedWindow);
    if (auto* player = dynamic_cast<AgentPlayerCtrl*>(MissionCtrl::Player()))
        player->OnRevive();
    // Neither payment nor RevivalsLeft is checked here, so the caller has to do both first.
    ++run.playerRePlayTime;
    run.PlayerState = AgentState::Idle;
}

void Leave() {
    const GameController& game = *GameController::Instance();
    const int level = game.GetMissionLevel();
    AgentMgr::Instance()->CollectReward();
    LoadingSceneManager::LoadUI(PanelName::ActivityPanel);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameResult(level, false);
}

} // namespace RunWays
