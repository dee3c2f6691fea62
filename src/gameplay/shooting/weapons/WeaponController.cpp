/*
 * Sets the weapon up, drives it frame by frame and keeps count of its clip. Init hands over the
 * player and the weapon's data; OnFirstFrame then hooks up the animator, the poses and the
 * engine's notifications. After that OnFrame moves the gate, the pose and the kept order on.
 * Shooting and the changes of state lean on the helpers here: the bullet count, the questions
 * about the mission's buffs, and the one speed factor that both animators share.
 */
#include "gameplay/shooting/weapons/WeaponController.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Arsenal.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponAnimatorEvent.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/models/WeaponModels.h"
#include "rules/progress/offers/CardTexts.h"

FIELDS(WeaponController, animWeapon, animArm, muzzlePoint, scopePoint, firePoint, readyTrans, idleTrans,
       liftTrans, moveTrans, shootClip, mufflerClip, reloadClips, emptyClip, lsGun, bulletPenetrate,
       bulletForce, atkInterval, bulletDmgRadius, breathingSetting, recoilSetting)

void WeaponController::Init(PlayerController& player, std::shared_ptr<WeaponData> data) {
    playerCtrl_ = &player;
    weaponData_ = std::move(data);
    GetPlace().SetLocalPosition(readyTrans.pos);
    GetPlace().SetLocalAngles(readyTrans.rot);
    const UpgradeData& levels = *weaponData_->upgradeData;
    TellAnimators("ls_speed", static_cast<float>(levels.clipLevel));
    TellAnimators("reload_time", weaponData_->weaponProperty.reloadTime);
    WeaponModels::UpdateComponent({scopePoint, muzzlePoint}, levels);
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Weapon));
    if (shootClip.empty())
        shootClip = WeaponModels::GetShootClip(weaponData_->id);
    // Comes after weaponData_ is set, because the clip's size is read from it.
    FillClip();
}

void WeaponController::OnFirstFrame() {
    animWeapon->Listen(this);
    GameObjectUtil::GetOrCreatComponent<WeaponAnimatorEvent>(animWeapon->Object()).Init(*this);
    BindPoses();
    Listen(EngineNotifications::ShootCompleted, &WeaponController::ShootCompleted);
    Listen(EngineNotifications::MissionStateChanged, &WeaponController::MissionStateChangedCallback);
}

void WeaponController::OnFrame() {
    StepGate();
    if (aim_.isAim)
        UpdateTrans();
    // Goes last, since the gate or the pose may have cleared the way in this very frame; a kept
    // order would otherwise wait one frame more.
    Obey();
}

int WeaponController::CurClipSize() const { return static_cast<int>(weaponData_->weaponProperty.clipSize); }

bool WeaponController::CheckBulletInfinity() const {
    constexpr auto endless = FightAddition::Type::InfiniteBullets;
    const MissionCtrl* mission = MissionCtrl::Current();
    return ModeRules::Current().isClipEndless ||
           (mission && (mission->GetFightBuffTotal(endless) > 0 || mission->GetFightAdd(endless)));
}

void WeaponController::SetCurBulletNum(int count) {
    curBulletNum_ = std::max(count, 0);
    ClipChanged.Raise();
}

/// Only a run's cards bring splashes.
bool WeaponController::CheckBulletBomb() {
    const MissionCtrl* mission = MissionCtrl::Current();
    // Two answers in one: false without a mission, true with a splash buff. In both cases no
    // chance is rolled.
    if (!mission || mission->GetFightBuffTotal(FightAddition::Type::BulletSplash) > 0)
        return mission != nullptr;
    const float chance = mission->GetFightBuffTotal(FightAddition::Type::SniperSplashChance);
    if (chance <= 0)
        return false;
    DebugUtil::Log("狙击枪范围伤害概率：" + CardTexts::Number(std::min(100.f, chance)) + "%");
    return static_cast<float>(GameUtil::GetRandom(0, 100)) < chance;
}

void WeaponController::OnReload() {
    constexpr float Fastest = 2;
    const MissionCtrl* mission = MissionCtrl::Current();
    const float more = mission ? mission->GetFightBuffTotal(FightAddition::Type::ReloadSpeedUp) : 0;
    if (more <= 0)
        return;
    // A bonus of 50 gives 1.5 times the speed; 150 would give 2.5 and is held at 2. OnAnimEnd sets
    // the speed back to 1 when the reload is over.
    SetAnimSpeed(std::min(Fastest, 1 + more / 100));
    DebugUtil::Log("换弹速度提升" + CardTexts::Number(more) + "%");
}

float WeaponController::ReloadSeconds() const { return weaponData_->weaponProperty.reloadTime / animSpeed_; }

void WeaponController::PlayReloadAudio(int index) {
    if (index >= 0 && static_cast<std::size_t>(index) < reloadClips.size())
        AudioManager::Instance()->PlaySound2D(reloadClips[static_cast<std::size_t>(index)]);
}

void WeaponController::SetAnimSpeed(float times) {
    // The former factor is divided out as the new one goes in, so calls replace each other instead
    // of piling up: from 1.5 back to 1, an animator's speed is multiplied by 1 / 1.5. Hence
    // animSpeed_ changes only after the loop, and times must not be 0.
    for (const auto& animator : {animWeapon, animArm})
        if (animator)
            animator->speed *= times / animSpeed_;
    animSpeed_ = times;
}

void WeaponController::TellAnimators(std::string_view parameter, float value) {
    for (const auto& animator : {animWeapon, animArm})
        if (animator)
            animator->Set(parameter, value);
}
