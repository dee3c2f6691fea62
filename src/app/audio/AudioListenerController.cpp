/*
 * Turns the listener every frame but moves it only when the interval has passed. Both follow the
 * kill camera while it shows something, else the player.
 */
#include "app/audio/AudioListenerController.h"

#include "app/GameController.h"

FIELDS(AudioListenerController, interval)

void AudioListenerController::OnAfterFrame() {
    timer_ += GetWorld().clock.delta;
    const bool isDue = timer_ >= interval;
    // The timer also runs without a mission, so a new mission may wait up to one interval for the
    // first move.
    if (isDue)
        timer_ = 0;
    const GameController* game = GameController::Instance();
    if (!game || !game->missionCtrl)
        return;
    const MissionCtrlBase& mission = *game->missionCtrl;
    const Place* killCamera = mission.KillCameraPlace();
    if (const Place* eye = killCamera ? killCamera : mission.EyePlace())
        GetPlace().SetRotation(eye->Rotation());
    if (const Place* body = killCamera ? killCamera : mission.PlayerPlace(); body && isDue)
        GetPlace().SetPosition(body->Position());
}
