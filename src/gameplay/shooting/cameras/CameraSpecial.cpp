#include "gameplay/shooting/cameras/CameraSpecial.h"

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"

void CameraSpecial::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetCameraDepth(2);
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return;
    killCamera = mission->cameraKill;
    if (const PlayerController* player = mission->PlayerCtrl())
        playerCamera = player->playerCameraCtrl();
}

void CameraSpecial::OnAfterFrame() {
    if (!playerCamera)
        return;
    if (killCamera && killCamera->IsShowing())
        LookLike(*killCamera, Space::World);
    else
        LookLike(*playerCamera, Space::Own);
}
