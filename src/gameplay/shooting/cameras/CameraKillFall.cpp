// How the kill camera sees the victim fall: whole, and with nobody right before it.
#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/Drawable.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/Lookout.h"

namespace {

/// From head to feet.
std::vector<glm::vec3> PointsOf(const SceneObject& person) {
    enum { Hips, KneeLeft = 3, KneeRight, Spine, ElbowLeft = 8, ElbowRight, Head, FootLeft = 13, FootRight };
    constexpr glm::vec3 crown{0, 0.2f, 0};
    std::vector<glm::vec3> points;
    if (const auto* body = person.Get<animation::Body>())
        for (const int bone :
             {Hips, KneeLeft, KneeRight, Spine, ElbowLeft, ElbowRight, Head, FootLeft, FootRight})
            if (const SceneObject* object = body->BoneObject(static_cast<std::size_t>(bone)))
                points.push_back(object->place.World().ToWorld(bone == Head ? crown : glm::vec3(0)));
    if (points.empty())
        points.push_back(person.place.Position());
    return points;
}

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
    constexpr float fall = 1.4f, waist = 0.9f, lying = 0.3f, deepest = 8;
    const glm::vec3 along = WayOfFall(), standing = feet_ + glm::vec3(0, waist, 0);
    const auto wall = picture::FirstSeen(standing, along, 2 * fall, Lookout::Walls);
    const auto groundAt = [&](float metres) {
        return picture::FirstSeen(standing + along * metres, {0, -1, 0}, deepest, Lookout::Walls);
    };
    const float room = wall ? std::max(wall->distance - lying, 0.f) : 2 * fall;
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
        if (npc && npc->IsAlive())
            others.push_back(npc->GetPlace().Position());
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
    CorrectGoal();
    lastPoint_ = Between(lastPoint_, goal_, hasteOfGoal * delta);
    const float way = glm::smoothstep(1.f, LastProgress, process);
    GetPlace().SetPosition(Between(killPoint, lastPoint_, way) + drift_);
    if (isSeen_)
        lastSeen_ = Between(lastSeen_, Between(hitCollider_->GetPlace().Position() - drift_, middle_, way),
                            haste * delta);
    GetPlace().LookAt(lastSeen_ + drift_);
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

/// Nobody knows how he will fall before he lies. So it looks again and again from where he is seen whole.
void CameraKill::CorrectGoal() {
    constexpr double seconds = 0.1;
    constexpr float stirred = 0.05f; // metres
    const double now = GetWorld().clock.now;
    if (now < judgedAt_ + seconds)
        return;
    judgedAt_ = now;
    std::vector<glm::vec3> points = PointsOf(animator->Object());
    for (glm::vec3& point : points)
        point -= drift_;
    if (FarthestApart(points, judged_) < stirred)
        return;
    judged_ = points;
    for (glm::vec3& point : points)
        point += drift_;
    const Lookout lookout = LookoutFor(points);
    middle_ = lookout.Middle() - drift_;
    isSeen_ = lookout.IsFree(GetPlace().Position(), lookout.Middle());
    if (!lookout.ShowsWhole(goal_ + drift_))
        goal_ = lookout.Find(WayOfFall(), GetPlace().Position()).value_or(goal_ + drift_) - drift_;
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

/// Whoever stands or runs right before it would fill the picture.
void CameraKill::LeaveOutWhoIsNear() {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission || !IsShowing())
        return BringBack();
    const auto isNear = [&](const NpcController& npc) {
        return hasArrived_ && npc.IsAlive() &&
               Lookout::IsRightBefore(GetPlace().Position(), npc.GetPlace().Position());
    };
    for (const Ref<NpcController>& npc : mission->AllNpcList)
        if (npc && isNear(*npc) && std::ranges::count(leftOut_, npc, &LeftOut::who) == 0) {
            leftOut_.push_back({.who = npc});
            for (picture::Drawable* part : npc->Object().GetAll<picture::Drawable>())
                leftOut_.back().parts.emplace_back(part, part->Colour());
        }
    constexpr float haste = 5; // of fading: shares a second
    for (LeftOut& one : leftOut_)
        one.Show(one.share + (one.who && isNear(*one.who) ? -haste : haste) * GetWorld().clock.delta);
    std::erase_if(leftOut_, [](const LeftOut& one) { return one.share >= 1; });
}

void CameraKill::LeftOut::Show(float wanted) {
    share = glm::clamp(wanted, 0.f, 1.f);
    for (const auto& [part, colour] : parts)
        if (part)
            part->SetColour("_Color", colour * glm::vec4(1, 1, 1, share));
}

void CameraKill::BringBack() {
    for (LeftOut& one : leftOut_)
        one.Show(1);
    leftOut_.clear();
}
