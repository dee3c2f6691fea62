/*
 * Turns a shot into a rocket and keeps a lock while the scope is up. CrossModeChanged switches
 * locking on and off, OnFrame counts the time between locks, and Lock stores the person found in
 * target_. LogicShoot only starts the delay; Launch then reads target_ and hands everything to
 * PoolManager. The rockets seen in the launcher are hidden at launch and shown again during the
 * reload.
 */
#include "gameplay/shooting/weapons/rockets/RPGCtrl.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/FightNews.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"
#include "rules/arsenal/WeaponManager.h"

FIELDS_AFTER(WeaponController, RPGCtrl, fireContainer, missileSetting, missileParam, createMissileDelay)

void RPGCtrl::SetVirtualMissilesVisable(bool visible) {
    for (const Ref<SceneObject>& model : missileSetting.virtualModelList)
        if (model)
            model->SetActive(visible);
}

void RPGCtrl::OnFrame() {
    WeaponController::OnFrame();
    if (!lockTarget_)
        return;
    constexpr float lockInterval = 2;
    lockTimer_ += GetWorld().clock.delta;
    // The timer starts at 0 when the scope goes up, so the first lock comes after two full
    // seconds, not at once.
    if (lockTimer_ < lockInterval)
        return;
    lockTimer_ = 0;
    Lock();
}

void RPGCtrl::Lock() {
    // In modes where shots are not felt no target is sought, and rockets fly to a point.
    if (!ModeRules::Current().isShotFelt)
        return;
    NpcController* nearest = PlayerCtrl()->playerCameraCtrl()->GetNearNpc();
    if (nearest)
        target_ = &nearest->Object();
    EngineNotifications::RaiseRPGLockTarget(nearest);
}

void RPGCtrl::CrossModeChanged(AimMode mode) {
    if (!WeaponManager::Instance()->applyRPGLock)
        return;
    lockTimer_ = 0;
    lockTarget_ = mode == AimMode::Scope;
    if (lockTarget_)
        return;
    // Leaving the scope drops the lock, and the null tells listeners that nobody is targeted now.
    // A rocket already launched keeps the target it was given.
    target_ = nullptr;
    EngineNotifications::RaiseRPGLockTarget(nullptr);
}

void RPGCtrl::LogicShoot(const Ray& ray, std::uint32_t) {
    // The direction is copied, since the ray is only a reference and the launch comes later. The
    // target is not: a lock lost during the delay gives an unguided rocket.
    After(createMissileDelay, [this, direction = ray.direction] { Launch(direction); });
}

void RPGCtrl::Launch(glm::vec3 direction) {
    constexpr float farAway = 500;
    SetVirtualMissilesVisable(false);
    const glm::vec3 eye = PlayerCtrl()->playerCamera->GetPlace().Position();
    // The point lies 500 along the aim from the camera, not from the launcher, so the rocket heads
    // for what the player aims at. With a target the point does not matter, as homing overwrites
    // it.
    PoolManager::Instance()->CreateMissile(GetWeaponData(), missileSetting, missileParam,
                                           target_ ? glm::vec3(0) : eye + direction * farAway, target_.Get());
    CreateMuzzleFire();
    AudioManager::Instance()->PlaySound2D(shootClip);
}

void RPGCtrl::CreateMuzzleFire() {
    if (fireContainer)
        EffectManager::Instance()->PlayEffect("143", nullptr, fireContainer->place.Position(),
                                              fireContainer->place.Angles(), 0.4f, 1.5f);
}

void RPGCtrl::OnReload() {
    constexpr float handIsDown = 0.2f; // then the next rocket may be seen
    WeaponController::OnReload();
    // Follows the length of the reload: one of 3 seconds shows the rockets after 0.6.
    After(handIsDown * ReloadSeconds(), [this] { SetVirtualMissilesVisable(true); });
}
