/*
 * Fetches the player's camera once at the start, then copies in each after-frame step either the
 * kill camera or that one.
 */
#include "gameplay/shooting/cameras/CameraSpecial.h"

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"

void CameraSpecial::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetCameraDepth(2);
    if (const PlayerController* player = MissionCtrl::Player())
        playerCamera = player->playerCameraCtrl();
}

void CameraSpecial::OnAfterFrame() {
    // Without a player at the start this stays empty, and then not even the kill camera is copied.
    if (!playerCamera)
        return;
    const MissionCtrl* mission = MissionCtrl::Current();
    if (mission && mission->KillCameraPlace())
        LookLike(*mission->cameraKill, Space::World);
    else
        LookLike(*playerCamera, Space::Own);
}
