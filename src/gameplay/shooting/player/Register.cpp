/*
 * Registers the player's components under their content names and gives PositionMgr a way to find
 * the camera.
 */
#include "gameplay/shooting/player/Register.h"

#include "core/scene/PositionMgr.h"
#include "engine/picture/Camera.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/HiddenByScope.h"
#include "gameplay/shooting/player/PlayerController.h"

void RegisterPlayer() {
    RegisterComponent<HiddenByScope>("HiddenByScope");
    RegisterComponent<PlayerController>("PlayerController");
    // Asks for the player at each call, so it follows a new one and gives null while there is
    // none.
    PositionMgr::playerCamera = []() -> const picture::Camera* {
        const PlayerController* player = MissionCtrl::Player();
        return player ? player->playerCamera.Get() : nullptr;
    };
}
