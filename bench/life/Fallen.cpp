#include "life/Fallen.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/picture/things/FirstSeen.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/Lookout.h"

#include <cstdio>

namespace {

constexpr float Farthest = 3; ///< metres down to what may bear him

enum Point { Hips, Spine, Head, KneeLeft, KneeRight, FootLeft, FootRight, ElbowLeft, ElbowRight };

constexpr const char* PointNames[]{"hips", "spine", "head", "knee", "knee", "foot", "foot"};

/// Empty when he has gone.
std::vector<glm::vec3> PointsOf(const NpcController& who) {
    std::vector<glm::vec3> points;
    const animation::Animator* animator = who.GetAnimator();
    const auto* body = animator ? animator->Object().Get<animation::Body>() : nullptr;
    for (const char* bone : {"hips", "spine", "head", "lowerLegLeft", "lowerLegRight", "footLeft",
                             "footRight", "lowerArmLeft", "lowerArmRight"})
        if (const SceneObject* object = body ? const_cast<animation::Body*>(body)->Bone(bone) : nullptr)
            points.push_back(object->place.Position());
    return points.size() == ElbowRight + 1 ? points : std::vector<glm::vec3>();
}

/// Metres above what is drawn there. Water bears him, also when he is a little below its face.
float HeightOf(glm::vec3 point) {
    constexpr float inside = 0.15f, deep = 0.8f;
    constexpr glm::vec3 up(0, 1, 0);
    const auto over = picture::FirstSeen(point + deep * up, -up, deep, Lookout::Walls);
    if (over && over->matter == models::Matter::Water)
        return 0;
    const auto floor = picture::FirstSeen(point + inside * up, -up, Farthest, Lookout::Walls);
    return floor ? floor->distance - inside : Farthest;
}

std::string Told(const char* what, float number) {
    char text[80];
    std::snprintf(text, sizeof text, what, static_cast<double>(number));
    return text;
}

} // namespace

Fallen::Fallen(const NpcController& who) : who_(&who), were_(PointsOf(who)) {
    for (const Ref<VehicleController>& vehicle : MissionCtrl::Current()->AllVehicleList)
        if (vehicle)
            carriers_.push_back({vehicle, vehicle->GetPlace().Position()});
}

/// Of the trunk, over the ground or over what carries him on.
float Fallen::Speed(float seconds) const {
    constexpr float near = 60; // metres from the middle of a vehicle: a train is long
    const std::vector<glm::vec3> points = PointsOf(*who_);
    const auto speedOver = [&](glm::vec3 drift) {
        float most = 0;
        for (const Point point : {Hips, Spine, Head})
            most = std::max(most, glm::distance(points[point], were_[point] + drift) / seconds);
        return most;
    };
    float speed = speedOver(glm::vec3(0));
    for (const Carrier& carrier : carriers_)
        if (carrier.vehicle && glm::distance(carrier.was, were_[Hips]) < near)
            speed = std::min(speed, speedOver(carrier.vehicle->GetPlace().Position() - carrier.was));
    return speed;
}

std::string Fallen::Fault(float seconds) const {
    constexpr float fast = 0.8f;      // metres a second
    constexpr float touching = 0.4f;  // metres from a bone to what bears it
    constexpr float raised = 0.42f;   // metres up: not even an arm under him does that
    constexpr float shortest = 1.05f; // metres from his neck to his ankles; 1.4 is straight
    if (!who_ || were_.empty() || PointsOf(*who_).empty())
        return "has gone";
    const std::vector<glm::vec3> points = PointsOf(*who_);
    if (who_->CurVehicle() && who_->Model() && who_->Model()->State() == RagdollState::Animated)
        return ""; // the driver sinks over the wheel
    std::vector<float> heights;
    for (const glm::vec3 point : points)
        heights.push_back(HeightOf(point));
    std::string fault;
    const auto add = [&](const std::string& more) { fault += (fault.empty() ? "" : ", ") + more; };
    if (const float speed = Speed(seconds); speed > fast)
        add(Told("still moves at %.1f m/s", speed));
    if (const float least = std::ranges::min(heights); least > touching)
        add(Told("rests on nothing, %.1f m up", least));
    const auto highest = std::max_element(heights.begin(), heights.begin() + ElbowLeft); // an arm may hang
    if (*highest > raised)
        add("sits or hangs, his " + std::string(PointNames[highest - heights.begin()]) +
            Told(" %.1f m up", *highest));
    const glm::vec3 feet = (points[FootLeft] + points[FootRight]) / 2.f;
    const auto bentTo = [&](Point foot) {
        return std::abs(points[Head].y + points[foot].y - 2 * points[Hips].y);
    };
    if (glm::distance(points[Head], feet) < shortest ||
        std::max(bentTo(FootLeft), bentTo(FootRight)) > raised)
        add("is bent double");
    return fault;
}
