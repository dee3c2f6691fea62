#include "gameplay/shooting/cameras/CameraKill.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/TimeMgr.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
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

constexpr float LastProgress = 1.1f;

/// What a camera cannot stand in.
constexpr std::uint32_t walls = 1u << static_cast<int>(LayerType::Layer_Scene) |
                                1u << static_cast<int>(LayerType::Layer_Prop) |
                                1u << static_cast<int>(LayerType::Layer_Vehicle);

/// A way along somebody's own axes, in metres whatever its size.
glm::vec3 From(const Place& place, glm::vec3 offset) { return place.Position() + place.Rotation() * offset; }

} // namespace

void CameraKill::OnFirstFrame() {
    Instance = this;
    CameraBase::OnFirstFrame();
    SetShowing(false);
    DrawOverOthers(3);
    After(2, &CameraKill::UpdateBullet);
    ShowOutlines();
    Listen(EngineNotifications::MissionStateChanged, &CameraKill::MissionStateChangedCallback);
    Listen(EngineNotifications::WeaponChanged, &CameraKill::UpdateBullet);
}

void CameraKill::OnDestroyed() {
    if (isRunning)
        LetTimeGoOn();
}

void CameraKill::UpdateBullet() {
    const WeaponController* weapon = MissionCtrl::Weapon();
    muzzleTrans =
        weapon && weapon->animWeapon ? weapon->animWeapon->Object().Child("Bone001/bullet") : nullptr;
    if (!muzzleTrans)
        return Log::Warning("bullet born point null!");
    if (bulletTrans) // with it go its spinning part and its trail
        bulletTrans->DestroyNow();
    if (const SceneObject* original = WeaponModels::GetCurBullet()) {
        bulletTrans =
            &GetWorld().Clone(*original, Object().Parent(), {.scale = original->place.Local().scale});
        bulletTrans->SetActive(false);
    }
}

void CameraKill::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old != MissionState::Sniping || current != MissionState::KillCam)
        return;
    if (FindHit() && muzzleTrans && bulletTrans)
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

/// The eye has a free way to the victim, but a rifle at the hip has the parapet before it. So it is lifted
/// just over that way, until the bullet is gone.
void CameraKill::LiftWeapon() {
    constexpr glm::vec3 overTheEye{0, 0.12f, 1.2f};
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
    weapon->GetPlace().SetWorld(eye->Position() + aim * overTheEye - turn * (now.scale * muzzle.position),
                                turn);
}

void CameraKill::StartCam() {
    isRunning = true;
    TimeMgr::SetTimeScale(0);
    animator->speed = 0;
    SetShowing(true);
    bulletTrans->SetActive(true);
    startTime = GetWorld().clock.realNow;
    process = ProgressNow();
    AudioManager::Instance()->PlaySound(GameSound::BulletFly);

    LiftWeapon();
    const Place& muzzle = muzzleTrans->place;
    startPos = From(muzzle, offsetBullet);
    bulletTrans->place.SetPosition(startPos);
    bulletTrans->place.LookAt(hitPoint_);
    GetPlace().SetPosition(From(muzzle, offsetCam));
    GetPlace().LookAt(From(muzzle, offsetView));
}

void CameraKill::OnFrame() {
    if (isRunning)
        Fly();
    if (isFocus)
        Focus();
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
    GetPlace().SetPosition(From(followed, GetCamCurveXYZ()));
    GetPlace().LookAt(From(followed, GetViewCurveXYZ()));
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

void CameraKill::Arrive() {
    killPoint = GetPlace().Position();
    lastPoint_ = LastPlace();
    isFocus = true;
    ChanagePass();
}

/// Low and near. People fall along the shot, so it stands a little aside, on the side with more room.
glm::vec3 CameraKill::LastPlace() const {
    constexpr float waist = 0.9f, fromWalls = 0.3f;
    const glm::vec3 middle = feet_ + glm::vec3(0, waist, 0);
    glm::vec3 back = killPoint - hitPoint_;
    back.y = 0;
    if (back == glm::vec3(0)) // from straight above
        back.z = -1;
    glm::vec3 best = killPoint;
    float most = 0;
    for (const float aside : {50.f, -50.f, 0.f}) {
        const glm::vec3 level =
            glm::angleAxis(glm::radians(aside), glm::vec3(0, 1, 0)) * Normal(back) * pullDis;
        const glm::vec3 way = level + glm::vec3(0, lastHeight - waist, 0);
        const float length = glm::length(way);
        const auto wall = picture::FirstSeen(middle, way / length, length + fromWalls, walls);
        const float room = wall ? wall->distance - fromWalls : length;
        if (room > most + 0.1f)
            most = room, best = middle + way / length * room;
    }
    return best;
}

void CameraKill::Focus() {
    if (!hitCollider_)
        return;
    process = ProgressNow();
    isFocus = process < LastProgress;
    if (bulletTrans)
        bulletTrans->place.Move({0, 0, bulletMoveSpeed * GetWorld().clock.delta});
    const float way = glm::smoothstep(1.f, LastProgress, process);
    GetPlace().SetPosition(Between(killPoint, lastPoint_, way));
    GetPlace().LookAt(hitCollider_->GetPlace().Position());
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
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

glm::vec3 CameraKill::GetCamCurveXYZ() const {
    return {offsetXCamCurve.At(process), offsetYCamCurve.At(process), offsetZCamCurve.At(process)};
}
