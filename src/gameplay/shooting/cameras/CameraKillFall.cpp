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

namespace {

float FarthestApart(const std::vector<glm::vec3>& one, const std::vector<glm::vec3>& other) {
    float most = one.size() == other.size() ? 0 : std::numeric_limits<float>::max();
    for (std::size_t i = 0; i < std::min(one.size(), other.size()); ++i)
        most = std::max(most, glm::distance(one[i], other[i]));
    return most;
}

} // namespace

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
    std::vector<glm::vec3> others;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->GetAnimator() != animator)
            std::ranges::copy(InTheWay::FeetOf(*npc), std::back_inserter(others));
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
    constexpr float stirred = 0.05f;                // metres
    constexpr float settled = LastProgress - 0.02f; // from here on it doesn't move for a single point
    constexpr float shortened = 0.6f;               // share of his length
    std::vector<glm::vec3> points = Lookout::PointsOf(animator->Object());
    middle_ = Lookout::MiddleOf(points) - drift_;
    const float height = carrier_ ? 0 : Lookout::HeightOf(points); // who drove stays in his seat
    fall_.Follow(middle_, height, GetWorld().clock);
    const double now = GetWorld().clock.now;
    if (now < judgedAt_ + seconds)
        return;
    judgedAt_ = now;
    std::vector<glm::vec3> still = points;
    for (glm::vec3& point : still)
        point -= drift_;
    if (!isFocus && FarthestApart(still, judged_) < stirred)
        return;
    judged_ = std::move(still);
    Lookout::LiftToWater(points);
    const Lookout lookout = LookoutFor(std::move(points));
    isSeen_ = lookout.HiddenFrom(GetPlace().Position()) < lookout.Worth();
    const glm::vec3 goal = goal_ + drift_;
    const bool isShort = process < settled && lookout.LengthFrom(goal) < shortened;
    if (lookout.ShowsWhole(goal) && !isShort)
        return;
    const std::optional<glm::vec3> other = lookout.Find(WayOfFall(), GetPlace().Position());
    if (!other)
        return;
    const bool isLonger =
        isShort && lookout.LengthFrom(*other) > shortened && lookout.Clutter(*other) <= lookout.Clutter(goal);
    const int gain = isLonger ? 0 : process < settled ? 1 : 2;
    if (!lookout.IsNear(goal) || lookout.HiddenFrom(*other) + gain <= lookout.HiddenFrom(goal))
        goal_ = *other - drift_;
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
