/*
 * Looks an id up in the tables of the game modes, one after another, and hands the row to the
 * manager that runs that mode. The agent mode goes through AgentMgr, the others through
 * GameController. Only then does it load the scene and clear away what is left of the game before.
 */
#include "main/given/EnterMission.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/tables/ConfigManager.h"
#include "rules/agent/AgentMgr.h"

void EnterMission(std::string_view id) {
    const ConfigManager& tables = *ConfigManager::Instance();
    GameController& game = *GameController::Instance();
    // The first table that has the id wins, so the order matters should two modes share one.
    if (const MissionEntity* mission = tables.GetMissionEntity(id))
        game.SetCurMissionEntity(mission);
    else if (const GambleEntity* gamble = tables.GetGambleEntity(id))
        game.SetCurGambleEntity(gamble);
    else if (const PvpEntity* match = tables.lstPvpEntity.Find(id))
        game.SetCurPvpEntity(match);
    else if (const RacingEntity* race = tables.GetRacingEntity(id))
        game.SetCurRacingEntity(race);
    else if (const TargetEntity* range = tables.GetTargetEntity(id))
        game.SetCurTargetEntity(range);
    else if (const TowerDefenseEntity* tower = tables.GetTowerDefenseEntity(id))
        game.SetCurTowerEntity(tower);
    else if (const AgentEntity* station = tables.GetAgentEntity(id))
        AgentMgr::Instance()->InitAgentMission(*station);
    else
        throw std::invalid_argument("there is no mission '" + std::string(id) + "'");
    // An unknown id has thrown by now, before any scene begins to load.
    LoadingSceneManager::LoadScene();
    game.ClearMission(); // its result must not open over this one
    FairyUIManager::Instance()->HideAllGameIn();
}
