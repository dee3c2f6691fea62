/*
 * Puts the chosen level into the scene and starts its controller with the entity that
 * GameController holds. The original comes from the templates, from MissionsManager or from a
 * bundle, and all three ways end in Fill, which clones it. If there is no level or no active
 * controller, a routine leads back to the menus.
 */
#include "gameplay/missions/story/MissionLoader.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "gameplay/agent/AgentSpawn.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/racing/RacingCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/progress/MissionsManager.h"

FIELDS(MissionLoader, container)

void MissionLoader::LoadMissionEntities() {
    if (!container)
        container = &Object();
    // Asks for the front child anew each round and relies on DestroyNow taking it off the list at
    // once.
    while (!container->Children().empty())
        container->Children().front()->DestroyNow(); // what authors have put there to see it
    if (ModeRules::Current().isRun)
        return Fill(GetWorld().templates.Find("Prefabs/AgentSpawn"));
    const std::string name = GameController::Instance()->GetStage().level;
    if (!GameController::Instance()->applyAB)
        return Fill(MissionsManager::GetLevelPrefabByName(name));
    BundlesManager::Instance()->LoadBundleAsset(name, WhileAlive([this, name](BundleState* bundle) {
                                                    // Fill clones the asset before the bundle is
                                                    // unloaded; the order must stay.
                                                    Fill(BundlesManager::Instance()->LoadAsset(name));
                                                    BundlesManager::Instance()->BundleUnload(bundle);
                                                }));
}

void MissionLoader::Fill(SceneObject* original) {
    const GameController& game = *GameController::Instance();
    SceneObject* level = original ? &GetWorld().Clone(*original, container.Get(), {}) : nullptr;
    // Runs are started by their AgentSpawn and leave here, before the search for a MissionCtrl
    // that would report them as broken.
    if (auto* run = level ? level->Get<AgentSpawn>() : nullptr)
        return run->Init(AgentMgr::Instance()->CurAgentMission);
    const auto* controller = level ? level->GetBelow<MissionCtrl>() : nullptr;
    if (!controller || !controller->IsActive()) {
        Log::Error(std::string(ModeRules::Current().levelWord) + " null!");
        // A level takes the first controller that has its entity, story before race.
        Start(ReturnToMenus());
    } else if (auto* story = level->Get<MainController>(); story && game.CurMissionEntity()) {
        story->Init(*game.CurMissionEntity());
    } else if (auto* race = level->Get<RacingCtrl>(); race && game.CurRacingEntity()) {
        race->Init(*game.CurRacingEntity());
    }
}

void MissionLoader::GiveUp() {
    for (MissionLoader* loader : World::Current().FindAll<MissionLoader>())
        loader->Start(loader->ReturnToMenus());
}

/// The way in has to end before the way back can begin.
Routine MissionLoader::ReturnToMenus() {
    // Raised although nothing can be played, so that those who wait for the level are released.
    EngineNotifications::RaiseMissionEntitiesLoaded();
    co_await Until([manager = LoadingSceneManager::Instance()] { return !manager->IsLoading(); });
    LoadingSceneManager::LoadUI(PanelName::NewChoosePanel);
}
