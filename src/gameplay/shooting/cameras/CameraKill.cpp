#include "gameplay/shooting/cameras/CameraKill.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/TimeMgr.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/models/WeaponModels.h"

FIELDS_AFTER(CameraBase, CameraKill, offsetBullet, offsetCam, offsetView, timeScaleCurve, offsetXViewCurve,
             offsetYViewCurve, offsetZViewCurve, offsetXCamCurve, offsetYCamCurve, offsetZCamCurve,
             rotCamCurve, hoverDis, bulletRotSpeed, bulletMoveSpeed, pullDis, lastHeight, bullet)

namespace {

/// Whether somebody at this point is seen from there. Asked from both ends, as one may lie within a thing;
/// what he touches does not count.
bool IsFree(glm::vec3 camera, glm::vec3 point) {
    constexpr float touching = 0.4f, fromWalls = 0.3f;
    const glm::vec3 way = Normal(point - camera);
    const float length = glm::distance(camera, point) - touching;
    return !picture::FirstSeen(camera, way, length, Lookout::Walls) &&
           !picture::FirstSeen(camera + way * length, -way, length + fromWalls, Lookout::Walls);
}

/// A way along somebody's own axes, in metres whatever its size.
glm::vec3 From(const Place& place, glm::vec3 offset) { return place.Position() + place.Rotation() * offset; }

} // namespace

void CameraKill::OnFirstFrame() {
    Instance = this;
    CameraBase::OnFirstFrame();
    SetShowing(false);
    DrawOverOthers(3);
    ShowOutlines();
    Listen(EngineNotifications::MissionStateChanged, &CameraKill::MissionStateChangedCallback);
}

void CameraKill::OnDestroyed() {
    onlooker_.BringBackOthers();
    if (isRunning)
        LetTimeGoOn();
}

void CameraKill::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old != MissionState::Sniping || current != MissionState::KillCam)
        return;
    if (FindHit() && MakeBullet())
        return StartCam();
    if (CameraPlayer::Instance)
        CameraPlayer::Instance->SetShowing(true);
    ChanagePass();
}

bool CameraKill::FindHit() {
    const WeaponController* weapon = MissionCtrl::Weapon();
    const HitInfo* hit = weapon ? weapon->GetLastNpcHitInfo() : nullptr;
    const auto* bone = hit ? dynamic_cast<const NpcCollider*>(hit->hitAble.Get()) : nullptr;
    const NpcController* victim = bone ? bone->GetNpcCtrl() : nullptr;
    if (!victim)
        return false;
    animator = victim->GetAnimator();
    hitCollider_ = hit->collider;
    hitPoint_ = hit->point;
    feet_ = victim->GetPlace().Position();
    return bool(animator);
}

/// Of the weapon that he holds now.
bool CameraKill::MakeBullet() {
    const WeaponController* weapon = MissionCtrl::Weapon();
    muzzleTrans =
        weapon && weapon->animWeapon ? weapon->animWeapon->Object().Child("Bone001/bullet") : nullptr;
    if (!muzzleTrans) {
        Log::Warning("bullet born point null!");
        return false;
    }
    if (bulletTrans) // with it go its spinning part and its trail
        bulletTrans->DestroyNow();
    if (const SceneObject* original = WeaponModels::GetCurBullet(weapon->GetWeaponData()->id))
        bulletTrans =
            &GetWorld().Clone(*original, Object().Parent(), {.scale = original->place.Local().scale});
    if (bulletTrans) // or it would go with the rifle
        bulletTrans->SetLayerBelow(static_cast<int>(LayerType::Layer_Particle));
    return bool(bulletTrans);
}

/// Nobody holds the rifle: the player has no more than his hands.
void CameraKill::ShowWeapon(bool shows) {
    constexpr std::uint32_t weapon = 1u << static_cast<int>(LayerType::Layer_Weapon);
    std::uint32_t& seen = GetCamera()->mask;
    seen = shows ? seen | weapon : seen & ~weapon;
}

/// The eye has a free way to the victim, but a rifle at the hip has the parapet before it. So it is lifted
/// just over that way, until the bullet is gone.
void CameraKill::LiftWeapon() {
    WeaponController* weapon = MissionCtrl::Weapon();
    const Place* eye = MissionCtrl::Current()->EyePlace();
    if (!weapon || !eye)
        return;
    lifted_ = weapon;
    lowered_ = weapon->GetPlace().Local();
    const Transform& now = weapon->GetPlace().World();
    const Transform muzzle = muzzleTrans->place.World().SeenFrom(now);
    const glm::quat aim = Transform::Looking(hitPoint_ - eye->Position()).value_or(now.rotation);
    const glm::quat turn = aim * glm::conjugate(muzzle.rotation);
    weapon->GetPlace().SetWorld(eye->Position() + aim * OverTheEye - turn * (now.scale * muzzle.position),
                                turn);
}

void CameraKill::StartCam() {
    isRunning = true;
    TimeMgr::SetTimeScale(0);
    animator->speed = 0;
    SetShowing(true);
    startTime = GetWorld().clock.realNow;
    process = ProgressNow();
    AudioManager::Instance()->PlaySound(GameSound::BulletFly);

    ShowWeapon(true);
    LiftWeapon();
    const Place& muzzle = muzzleTrans->place;
    startPos = From(muzzle, offsetBullet);
    bulletTrans->place.SetPosition(startPos);
    bulletTrans->place.LookAt(hitPoint_);
    GetPlace().SetPosition(From(muzzle, offsetCam));
    GetPlace().LookAt(From(muzzle, offsetView));
    side_ = FreeSide();
    hasArrived_ = false;
    onlooker_.Begin(animator->Object(), WayOfFall(), FirstEye());
}

void CameraKill::OnFrame() {
    if (isRunning)
        Fly();
    if (hasArrived_)
        Focus();
    if (hasArrived_ && animator && IsShowing())
        onlooker_.LeaveOutOthers(GetPlace().Position(), GetWorld().clock.delta);
    else
        onlooker_.BringBackOthers();
}

/// The end of the curve is the end of the flight, or time would never go on.
float CameraKill::ProgressNow() const {
    const auto seconds = static_cast<float>(GetWorld().clock.realNow - startTime);
    return seconds < timeScaleCurve.Length() ? timeScaleCurve.At(seconds)
                                             : std::max(LastProgress, timeScaleCurve.At(seconds));
}

void CameraKill::Fly() {
    process = ProgressNow();
    if (process >= 1 || !muzzleTrans || !bulletTrans)
        return Arrive();
    Place& flying = bulletTrans->place;
    const glm::vec3 muzzle = muzzleTrans->place.Position();
    if (process < 0) {
        flying.SetPosition(Between(startPos, muzzle, process / 0.1f + 1));
        Follow(muzzleTrans->place);
        SetTrailAlpha(0);
        return;
    }
    flying.SetPosition(Between(muzzle, hitPoint_, process));
    Follow(flying);
    if (process > 0.03f) // it has left the picture, into which the camera may turn back
        ShowWeapon(false);
    if (process > 0.1f)
        SetTrailAlpha(0.8f);
    if (!bullet)
        bullet = bulletTrans->Child(std::size_t{0});
    if (bullet)
        bullet->place.TurnAbout({0, 0, -1}, bulletRotSpeed * GetTimeSlope());
}

/// The last metres the bullet flies alone.
void CameraKill::Follow(const Place& followed) {
    if (glm::distance(bulletTrans->place.Position(), hitPoint_) < hoverDis)
        return;
    const float side = glm::mix(1.f, side_, glm::smoothstep(0.3f, 0.8f, process));
    GetPlace().SetPosition(From(followed, GetCamCurveXYZ(process, side)));
    GetPlace().LookAt(From(followed, GetViewCurveXYZ()));
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

void CameraKill::Arrive() {
    killPoint = GetPlace().Position();
    lastSeen_ = hitPoint_;
    isFocus = hasArrived_ = true;
    ChanagePass();
}

/// Where the bullet flies nothing stands, but beside it something may: from the last place on the way he is
/// seen.
float CameraKill::FreeSide() const {
    const glm::vec3 muzzle = muzzleTrans->place.Position(), way = hitPoint_ - muzzle;
    const float progress = 1 - hoverDis / glm::length(way);
    for (const float side : {1.f, -1.f})
        if (IsFree(muzzle + way * progress + bulletTrans->place.Rotation() * GetCamCurveXYZ(progress, side),
                   hitPoint_))
            return side;
    return 0;
}

/// Where the fight goes on, the deaths that were held back show now.
void CameraKill::ChanagePass() {
    LetTimeGoOn();
    if (!ModeRules::Current().killCameraWins)
        EngineNotifications::RaiseKill();
    else if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Pass);
}

void CameraKill::LetTimeGoOn() {
    isRunning = false;
    TimeMgr::SetTimeScale(1);
    if (animator)
        animator->speed = 1;
    if (lifted_)
        lifted_->GetPlace().SetLocal(lowered_);
    lifted_ = nullptr;
}

float CameraKill::GetTimeSlope() const {
    const auto seconds = static_cast<float>(GetWorld().clock.realNow - startTime);
    return (timeScaleCurve.At(seconds + 0.05f) - timeScaleCurve.At(seconds - 0.05f)) / 0.1f;
}

glm::vec3 CameraKill::GetViewCurveXYZ() const {
    return {offsetXViewCurve.At(process), offsetYViewCurve.At(process), offsetZViewCurve.At(process)};
}

glm::vec3 CameraKill::GetCamCurveXYZ(float progress, float side) const {
    return {side * offsetXCamCurve.At(progress), offsetYCamCurve.At(progress), offsetZCamCurve.At(progress)};
}
