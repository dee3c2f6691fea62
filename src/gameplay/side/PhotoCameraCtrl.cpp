#include "gameplay/side/PhotoCameraCtrl.h"

#include "app/audio/AudioManager.h"
#include "core/EngineNotifications.h"
#include "gameplay/shooting/player/PlayerController.h"

void PhotoCameraCtrl::DoShoot(const std::function<void()>& callback) {
    shootCallback = callback;
    if (!PlayerCtrl()->IsAlive() || (CurState() != State::Idle && CurState() != State::Open) ||
        CurBulletNum <= 0 || !gate_.isAtkable)
        return;
    EngineNotifications::RaiseShootEnter();
    if (lsGun)
        EngineNotifications::RaiseGunBtnEnable(false);
    gate_.isAtkable = false;
    OnShoot();
    AudioManager::Instance()->PlaySound2D(shootClip);
}

void PhotoCameraCtrl::OnShoot() {
    ChangeState(State::Fire);
    if (const auto callback = std::exchange(shootCallback, {}))
        callback();
}

void PhotoCameraCtrl::MakeReady() {
    gate_.isTimer = CurBulletNum != 0;
    gate_.isAtkable = !gate_.isTimer;
}
