/*
 * Builds the stations of a turn one after another below its own object. CreateLevel finds the
 * current level's prefab, directly or through a bundle, and Fill clones and initialises it. Each
 * LevelPassed marks the level complete and leads either to the next CreateLevel or, when the turn
 * is complete, to EndTurn. If no station can be made, GiveUp leaves the fight with the reward so
 * far.
 */
#include "gameplay/agent/AgentSpawn.h"

#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "data/rows/Modes.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/agent/AgentCtrl.h"
#include "host/GameEvents.h"
#include "rules/agent/AgentMgr.h"
#include "rules/progress/MissionsManager.h"

void AgentSpawn::Init(std::shared_ptr<AgentMission> run) {
    // Must come before the first frame: without a run, OnFirstFrame neither builds nor listens.
    // The run owns the turn that the raw pointer names.
    agentMission_ = std::move(run);
    curAgentTurn_ = agentMission_ ? agentMission_->GetCurTurn() : nullptr;
}

void AgentSpawn::OnFirstFrame() {
    if (!agentMission_)
        return;
    CreateLevel();
    Listen(EventsManager::Instance()->NotifEvent, &AgentSpawn::HandleNotifEvent);
}

void AgentSpawn::CreateLevel() {
    const AgentLevel* level = curAgentTurn_ ? curAgentTurn_->GetCurLevel() : nullptr;
    const std::string name = level ? level->agentEntity->prefab : "";
    if (!GameController::Instance()->applyAB)
        return Fill(MissionsManager::GetLevelPrefabByName(name));
    // The bundle answers later, and WhileAlive drops the answer if this object has gone by then.
    BundlesManager::Instance()->LoadBundleAsset(
        name, WhileAlive([this, name](BundleState*) { Fill(BundlesManager::Instance()->LoadAsset(name)); }));
}

void AgentSpawn::Fill(const SceneObject* original) {
    curAgentCtrl_ = original ? GetWorld().Clone(*original, &Object(), {}).Get<AgentCtrl>() : nullptr;
    // The pointer given to Init names the level but shares ownership of the whole run, so the
    // level cannot vanish under the station.
    if (curAgentCtrl_)
        return curAgentCtrl_->Init({agentMission_, curAgentTurn_->GetCurLevel()});
    Log::Error(GameController::Instance()->applyAB ? "curAgentPrefab null!" : "agent null!");
    Start(GiveUp());
}

/// The player keeps what he has found. The way in has to end before the way back can begin.
Routine AgentSpawn::GiveUp() {
    EngineNotifications::RaiseMissionEntitiesLoaded();
    co_await Until([manager = LoadingSceneManager::Instance()] { return !manager->IsLoading(); });
    AgentMgr::Instance()->CollectReward();
    LoadingSceneManager::LoadUI(PanelName::ActivityPanel);
}

void AgentSpawn::HandleNotifEvent(const EventsManager::Thrown& event) {
    AgentLevel* level = curAgentTurn_ ? curAgentTurn_->GetCurLevel() : nullptr;
    if (event->eventType != EventsManager::EventType::LevelPassed || !level || !curAgentCtrl_)
        return;
    // Marked first, because CheckComplete below and the choice of the next level depend on it.
    level->complete = true;
    if (curAgentTurn_->CheckComplete()) {
        FightSigns::showControls(false);
        return After(curAgentCtrl_->settlementIntervalPass, &AgentSpawn::EndTurn);
    }
    curAgentCtrl_->active = false;
    // The old station outlives the switch briefly. It is captured by itself because Fill puts the
    // new one into curAgentCtrl_.
    After(0.1, [last = curAgentCtrl_] {
        if (last)
            last->Object().Destroy();
    });
    CreateLevel();
}

void AgentSpawn::EndTurn() {
    FairyUIManager& windows = *FairyUIManager::Instance();
    if (!agentMission_->CheckComplete()) {
        windows.ShowPanelNew(PanelName::AgentSuccessWindow);
        return;
    }
    // Only the end of the whole run gets this window and the analytics result; a finished turn
    // within it gets the success window above.
    windows.ShowPanelNew(PanelName::AirDropWindow);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameResult(GameController::Instance()->GetMissionLevel(), true);
}
