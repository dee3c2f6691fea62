/*
 * Takes the size of the clip from the story's film and turns a press into a picture. DoShoot
 * stores the window's call, and OnShoot runs it.
 */
#include "gameplay/side/PhotoCameraCtrl.h"

#include "app/audio/AudioManager.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"

int PhotoCameraCtrl::CurClipSize() const {
    const MainController* story = MainController::Instance.Get();
    return story ? story->photoFilmAmount : WeaponController::CurClipSize();
}

void PhotoCameraCtrl::DoShoot(const std::function<void()>& callback) {
    shootCallback = callback;
    if (!PlayerCtrl()->IsAlive() || CurBulletNum() <= 0)
        return;
    if (!IsReady())
        return Keep(State::Fire);
    BeginShot();
    OnShoot();
    AudioManager::Instance()->PlaySound2D(shootClip);
}

void PhotoCameraCtrl::OnShoot() {
    ChangeState(State::Fire);
    // The member is emptied before the call runs, so one press cannot take two pictures.
    if (const auto callback = std::exchange(shootCallback, {}))
        callback();
}

void PhotoCameraCtrl::MakeReady() {
    gate_.isTimer = CurBulletNum() > 0;
    gate_.isAtkable = !gate_.isTimer;
}
