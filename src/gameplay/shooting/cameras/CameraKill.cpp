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
#include "gameplay/actors/vehicles/VehicleController.h"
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

/// Whether somebody at this point is seen from there. Asked from both ends, as one may lie within a thing;
/// what he touches does not count.
bool IsFree(glm::vec3 camera, glm::vec3 point) {
    constexpr float touching = 0.4f, fromWalls = 0.3f;
    const glm::vec3 way = Normal(point - camera);
    const float length = glm::distance(camera, point) - touching;
    return !picture::FirstSeen(camera, way, length, walls) &&
           !picture::FirstSeen(camera + way * length, -way, length + fromWalls, walls);
}

/// People who stand or run near the way from the camera to the victim.
int PeopleBetween(glm::vec3 camera, glm::vec3 victim) {
    constexpr float near = 1.2f;
    const glm::vec3 way = victim - camera;
    return static_cast<int>(std::ranges::count_if(MissionCtrl::Current()->AllNpcList, [&](const auto& npc) {
        if (!npc || !npc->IsAlive())
            return false;
        const glm::vec3 to = npc->GetPlace().Position() - camera;
        const float share = glm::clamp(glm::dot(to, way) / glm::dot(way, way), 0.f, 1.f);
        const glm::vec3 off = to - way * share;
        return std::hypot(off.x, off.z) < near && std::abs(off.y) < 2;
    }));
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
    const VehicleController* vehicle = victim->CurVehicle();
    carrier_ = vehicle ? &vehicle->Object() : nullptr;
    carried_ = carrier_ ? carrier_->place.Position() : glm::vec3(0);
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
    if (const SceneObject* original = WeaponModels::GetCurBullet())
        bulletTrans =
            &GetWorld().Clone(*original, Object().Parent(), {.scale = original->place.Local().scale});
    return bool(bulletTrans);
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

    LiftWeapon();
    const Place& muzzle = muzzleTrans->place;
    startPos = From(muzzle, offsetBullet);
    bulletTrans->place.SetPosition(startPos);
    bulletTrans->place.LookAt(hitPoint_);
    GetPlace().SetPosition(From(muzzle, offsetCam));
    GetPlace().LookAt(From(muzzle, offsetView));
    side_ = FreeSide();
    lastPoint_ = LastPlace();
}

void CameraKill::OnFrame() {
    if (isRunning)
        Fly();
    if (isFocus || SailsOn())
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
    const float side = glm::mix(1.f, side_, glm::smoothstep(0.3f, 0.8f, process));
    GetPlace().SetPosition(From(followed, GetCamCurveXYZ(process, side)));
    GetPlace().LookAt(From(followed, GetViewCurveXYZ()));
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

void CameraKill::Arrive() {
    killPoint = GetPlace().Position();
    lastSeen_ = hitPoint_;
    isFocus = true;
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

/// Low, near, and aside of the way that he falls, which is the bullet's: where nothing hides him and nobody
/// walks by. Without such a place, and when he falls into water, it stays as high as the bullet came, whose
/// way was free.
glm::vec3 CameraKill::LastPlace() const {
    constexpr float fall = 1.4f, waist = 0.9f, lying = 0.3f, deepest = 8;
    const glm::vec3 back = muzzleTrans->place.Position() - hitPoint_;
    const glm::vec3 along = back.x != 0 || back.z != 0 ? -Normal({back.x, 0, back.z}) : glm::vec3(0, 0, 1);
    const glm::vec3 standing = feet_ + glm::vec3(0, waist, 0);
    const auto wall = picture::FirstSeen(standing, along, 2 * fall, walls);
    const auto groundAt = [&](float metres) {
        return picture::FirstSeen(standing + along * metres, {0, -1, 0}, deepest, walls);
    };
    const float room = wall ? std::max(wall->distance - lying, 0.f) : 2 * fall;
    glm::vec3 best = hitPoint_ + Normal(back) * pullDis;
    if (const auto beyond = groundAt(room); beyond && beyond->matter == models::Matter::Water)
        return best;
    glm::vec3 end = standing + along * std::min(room, fall);
    const auto ground = groundAt(std::min(room, fall));
    end.y = (ground ? ground->point.y : feet_.y) + lying;

    const glm::vec3 middle{(feet_.x + end.x) / 2, end.y - lying + lastHeight, (feet_.z + end.z) / 2};
    int fewest = std::numeric_limits<int>::max();
    for (const float aside : {50.f, -50.f, 85.f, -85.f}) {
        const glm::vec3 place =
            middle - glm::angleAxis(glm::radians(aside), glm::vec3(0, 1, 0)) * along * pullDis;
        const int people = PeopleBetween(place, end);
        if (people < fewest && IsFree(place, standing) && IsFree(place, end))
            fewest = people, best = place;
    }
    return best;
}

void CameraKill::Focus() {
    constexpr float haste = 8; // share of the way to him, a second
    if (!hitCollider_)
        return;
    process = ProgressNow();
    isFocus = process < LastProgress;
    if (bulletTrans)
        bulletTrans->place.Move({0, 0, bulletMoveSpeed * GetWorld().clock.delta});
    const float way = glm::smoothstep(1.f, LastProgress, process);
    const glm::vec3 drift = Drift();
    GetPlace().SetPosition(Between(killPoint, lastPoint_, way) + drift);
    if (const glm::vec3 victim = hitCollider_->GetPlace().Position(); IsFree(GetPlace().Position(), victim))
        lastSeen_ = Between(lastSeen_, victim - drift, haste * GetWorld().clock.delta);
    GetPlace().LookAt(lastSeen_ + drift);
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

/// A wrecked boat sinks, and the view stays above the water.
glm::vec3 CameraKill::Drift() const {
    if (!carrier_)
        return glm::vec3(0);
    glm::vec3 way = carrier_->place.Position() - carried_;
    const auto* vehicle = carrier_->Get<VehicleController>();
    if (vehicle && vehicle->category == VehicleCategory::Boat && !vehicle->IsAlive())
        way.y = std::max(way.y, 0.f);
    return way;
}

/// After the film, too: a boat would sail through a camera that stays behind.
bool CameraKill::SailsOn() const {
    if (isRunning || !IsShowing() || !carrier_)
        return false;
    const auto* vehicle = carrier_->Get<VehicleController>();
    return vehicle && vehicle->category == VehicleCategory::Boat;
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
