// How the kill camera sees the victim fall: whole, and with nobody right before it.
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/Lookout.h"

glm::vec3 CameraKill::WayOfFall() const {
    const glm::vec3 way = hitPoint_ - startPos;
    return way.x != 0 || way.z != 0 ? Normal({way.x, 0, way.z}) : glm::vec3(0, 0, 1);
}

/// Low, near, and aside of the way that he falls, which is the bullet's. When he falls into water it stays as
/// high as the bullet came, whose way was free.
glm::vec3 CameraKill::FirstGoal() const {
    constexpr float fall = 1.4f, waist = 0.9f, lying = 0.1f, fromWall = 0.3f, deepest = 8;
    const glm::vec3 along = WayOfFall(), standing = feet_ + glm::vec3(0, waist, 0);
    const auto wall = picture::FirstSeen(standing, along, 2 * fall, Lookout::Walls);
    const auto groundAt = [&](float metres) {
        return picture::FirstSeen(standing + along * metres, {0, -1, 0}, deepest, Lookout::Walls);
    };
    const float room = wall ? std::max(wall->distance - fromWall, 0.f) : 2 * fall;
    const glm::vec3 asTheBulletCame = hitPoint_ + Normal(muzzleTrans->place.Position() - hitPoint_) * pullDis;
    if (const auto beyond = groundAt(room); beyond && beyond->matter == models::Matter::Water)
        return asTheBulletCame;
    glm::vec3 end = standing + along * std::min(room, fall);
    const auto ground = groundAt(std::min(room, fall));
    end.y = (ground ? ground->point.y : feet_.y) + lying;
    const glm::vec3 begin = feet_ + glm::vec3(0, lying, 0);
    return LookoutFor({begin, Between(begin, end, 0.5f), end, standing})
        .Find(along, asTheBulletCame)
        .value_or(asTheBulletCame);
}

Lookout CameraKill::LookoutFor(std::vector<glm::vec3> points) const {
    std::vector<Lookout::Feet> others;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->GetAnimator() != animator)
            others.push_back(InTheWay::FeetOf(*npc));
    const glm::vec2 size = GetCamera()->PixelSize();
    return {{.fieldOfView = FieldOfView(), .aspect = size.x / size.y, .away = pullDis, .height = lastHeight},
            std::move(points),
            std::move(others)};
}

/// From the hit on, also behind the result: he slides on, or sails on with a boat.
void CameraKill::Focus() {
    constexpr float haste = 8, hasteOfGoal = 5; // shares of the way, a second
    if (!hitCollider_ || !animator)
        return;
    const float delta = GetWorld().clock.delta;
    process = ProgressNow();
    isFocus = process < LastProgress;
    if (isFocus && bulletTrans)
        bulletTrans->place.Move({0, 0, bulletMoveSpeed * delta});
    UpdateDrift();
    const glm::vec3 before = middle_;
    CorrectGoal();
    lastPoint_ = Lookout::GoRound(middle_, lastPoint_, goal_, std::min(hasteOfGoal * delta, 1.f));
    const float way = glm::smoothstep(1.f, LastProgress, process);
    GetPlace().SetPosition(Between(killPoint, lastPoint_, way) + drift_);
    if (isSeen_)
        lastSeen_ =
            Between(lastSeen_ + way * (middle_ - before), // it falls as fast as he
                    Between(hitCollider_->GetPlace().Position() - drift_, middle_, way), haste * delta);
    GetPlace().LookAt(lastSeen_ + drift_);
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

bool CameraKill::FollowsFall() const { return hasArrived_ && fall_.IsOn(GetWorld().clock); }

void CameraKill::LeaveOutOthers() {
    std::vector<glm::vec3> points = judged_;
    for (glm::vec3& point : points)
        point += drift_;
    others_.LeaveOut(GetPlace().Position(), animator->Object(), points, GetWorld().clock.delta);
}

/// Nobody knows how he will fall before he lies. So it looks again and again from where more of him is seen;
/// behind the result only when he stirs.
void CameraKill::CorrectGoal() {
    constexpr double seconds = 0.1;
    constexpr float stirred = 0.05f; // metres since it judged last
    constexpr float fast = 2;        // metres a second
    std::vector<glm::vec3> points = Lookout::PointsOf(animator->Object());
    middle_ = Lookout::MiddleOf(points) - drift_;
    const float height = carrier_ ? 0 : Lookout::HeightOf(points); // who drove stays in his seat
    fall_.Follow(middle_, height, GetWorld().clock);
    if (lookout_)
        return LookOn();
    const double now = GetWorld().clock.now;
    if (now < judgedAt_ + seconds)
        return;
    const auto since = static_cast<float>(now - std::exchange(judgedAt_, now));
    std::vector<glm::vec3> still = points;
    for (glm::vec3& point : still)
        point -= drift_;
    const float moved = Lookout::FarthestApart(still, judged_);
    if (!isFocus && !isFalling_ && moved < stirred)
        return;
    isFalling_ = moved > fast * since;
    judged_ = std::move(still);
    Lookout::LiftToWater(points);
    Lookout lookout = LookoutFor(std::move(points));
    isSeen_ = lookout.HiddenFrom(GetPlace().Position()) < 1;
    if (lookout.ShowsWhole(goal_ + drift_) && !IsShort(lookout, goal_ + drift_))
        return;
    lookout_.emplace(std::move(lookout));
    lookout_->Begin(WayOfFall(), GetPlace().Position());
    driftThen_ = drift_;
}

/// Few places in a frame, or it would stutter. While he falls it turns only for much of him, or it would turn
/// to and fro.
void CameraKill::LookOn() {
    constexpr int places = 25;
    constexpr float longer = 0.2f; // share of his length
    if (lookout_->GoOn(places))
        return;
    const Lookout lookout = std::move(*lookout_);
    lookout_.reset();
    const glm::vec3 goal = goal_ + driftThen_;
    if (const std::optional<glm::vec3> other = lookout.Best()) {
        const bool isLonger = IsShort(lookout, goal) &&
                              lookout.LengthFrom(*other) > lookout.LengthFrom(goal) + longer &&
                              lookout.Clutter(*other) <= lookout.Clutter(goal);
        const float gain = isFalling_ ? 0.2f : isLonger ? 0 : 0.08f; // shares of him
        if (!lookout.IsNear(goal) || lookout.HiddenFrom(*other) + gain <= lookout.HiddenFrom(goal)) {
            goal_ = *other - driftThen_;
            fall_.GoOn(GetWorld().clock);
        }
    }
    constexpr float buried = 0.5f;
    if (carrier_ && IsSettled() && lookout.HiddenFrom(goal_ + driftThen_) > buried)
        others_.LookInto(*carrier_);
}

/// A heap, seen along his length.
bool CameraKill::IsShort(const Lookout& lookout, glm::vec3 goal) const {
    return lookout.LengthFrom(goal) < (IsSettled() ? Lookout::Short - 0.15f : Lookout::Short);
}

/// The view goes where the vehicle takes him, until he falls off. When a wrecked boat sinks it stays above
/// the water.
void CameraKill::UpdateDrift() {
    constexpr float fallen = 5; // metres from where he rode
    if (!carrier_)
        return;
    glm::vec3 way = carrier_->place.Position() - carried_;
    if (glm::distance(hitCollider_->GetPlace().Position(), feet_ + way) > fallen)
        return;
    const auto* vehicle = carrier_->Get<VehicleController>();
    if (vehicle && vehicle->category == VehicleCategory::Boat && !vehicle->IsAlive())
        way.y = std::max(way.y, 0.f);
    drift_ = way;
}
