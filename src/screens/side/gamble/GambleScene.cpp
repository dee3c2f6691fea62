/*
 * Picks the gamble's level and loads its scene, and tells the booth from the map by the load type.
 */
#include "screens/side/gamble/GambleScene.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "data/tables/ConfigManager.h"

void EnterGamble() {
    // LoadScene takes no argument, so the level has to be set before it.
    GameController::Instance()->SetCurGambleEntity(
        ConfigManager::Instance()->GetGambleEntity("Gamble_01_01"));
    LoadingSceneManager::LoadScene();
}

bool IsInGambleScene() { return LoadingSceneManager::Instance()->loadType == LoadType::Scene; }
