/*
 * Looks up the player's two cameras once, a frame after the start, and from then on copies in each
 * after-frame step whichever of them shows, unless the mission has a place for the kill camera.
 */
#include "gameplay/shooting/cameras/CameraSky.h"

#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraMove.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"

void CameraSky::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetClippingPanels(0.1f, 10000);
    AfterFrames(1, &CameraSky::FindCameras);
}

void CameraSky::FindCameras() {
    SetCameraDepth(0);
    if (const PlayerController* player = MissionCtrl::Player()) {
        playerCamera = player->playerCameraCtrl();
        moveCamera = player->moveCameraCtrl();
    }
}

void CameraSky::OnAfterFrame() {
    if (!playerCamera)
        return;
    const MissionCtrl* mission = MissionCtrl::Current();
    // The kill camera comes first, even while another one shows; when none of the three applies,
    // nothing is copied.
    if (mission && mission->KillCameraPlace())
        LookLike(*mission->cameraKill, Space::World);
    else if (playerCamera->IsShowing())
        LookLike(*playerCamera, Space::Own);
    else if (moveCamera && moveCamera->IsShowing())
        LookLike(*moveCamera, Space::Own);
}
