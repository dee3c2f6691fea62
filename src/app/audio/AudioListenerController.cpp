#include "app/audio/AudioListenerController.h"

#include "app/GameController.h"

FIELDS(AudioListenerController, interval)

void AudioListenerController::OnAfterFrame() {
    timer_ += GetWorld().clock.delta;
    if (timer_ < interval)
        return;
    timer_ = 0;
    const GameController* game = GameController::Instance();
    if (!game || !game->missionCtrl)
        return;
    const Place* killCamera = game->missionCtrl->KillCameraPlace();
    if (const Place* place = killCamera ? killCamera : game->missionCtrl->PlayerPlace())
        GetPlace().SetPosition(place->Position());
}
