/*
 * Tests one person with rays from the player's eye and from his own hips: whether a bullet would
 * hit him though the place hides him, and, if he can be shot at, whether anything solid lies near
 * the floor that is drawn below him. What is drawn comes from FirstSeen, what is solid from the
 * physics world, and a fault is where the two disagree.
 */
#include "levels/judge/Falls.h"

#include "core/Layers.h"
#include "engine/animation/figures/Skeleton.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/things/FirstSeen.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"
#include "levels/places/Spots.h"

namespace levels {

namespace {

constexpr std::uint32_t ofPlace = 1u << static_cast<int>(LayerType::Layer_Scene) |
                                  1u << static_cast<int>(LayerType::Layer_Collider),
                        drawn = ofPlace | 1u << static_cast<int>(LayerType::Layer_Vehicle);

std::string Told(glm::vec3 point) {
    std::string told;
    // Rounded to tenths and cut to five characters: 12.34 is told as 12.30.
    for (const float number : {point.x, point.y, point.z})
        told += (told.empty() ? "" : " ") + std::to_string(std::lround(number * 10) / 10.0).substr(0, 5);
    return told;
}

/// The fallen lie on these layers.
constexpr std::uint32_t solid =
    1u << static_cast<int>(LayerType::Layer_Ground) | 1u << static_cast<int>(LayerType::Layer_Building) |
    1u << static_cast<int>(LayerType::Layer_Collider) | 1u << static_cast<int>(LayerType::Layer_Scene);

/// Over an edge or into the water anybody may fall, and out of a car.
bool IsOverDrawnFloor(const NpcController& person) {
    constexpr float above = 0.4f, deep = 2, gap = 1.5f; // metres: off a seat is no fall
    if (const VehicleController* carrier = person.CurVehicle();
        carrier && carrier->category != VehicleCategory::Boat && carrier->category != VehicleCategory::Train)
        return false;
    // The ray starts 0.4 m above the hips and ends 2 m below them. For riders of boats and trains
    // it also meets the vehicle layer, since the floor under them may be the vehicle's own.
    const glm::vec3 down(0, -1, 0),
        from = person.Model()->GetBodyColliderByBone(animation::Limb::Hips)->GetPlace().Position() -
               above * down;
    const auto floor = picture::FirstSeen(from, down, above + deep, person.CurVehicle() ? drawn : ofPlace);
    // A normal whose y is under 0.5 means a slope steeper than 60 degrees, which is no floor to
    // fall on.
    if (!floor || floor->normal.y < 0.5f || floor->matter == models::Matter::Water)
        return false;
    // With the drawn floor 1.3 m down the ray, something solid has to come within 2.8 m. A
    // collider with a VehicleUnrelateTrigger doesn't count as solid.
    return std::ranges::none_of(
        physics::PhysicsWorld::Current().CastRay(from, down, floor->distance + gap, solid),
        [](const physics::Hit& hit) {
            return hit.collider && !hit.collider->Object().Get<VehicleUnrelateTrigger>();
        });
}

/// The first of his bones that a bullet meets.
float DistanceTo(const NpcController& person, glm::vec3 from, glm::vec3 way) {
    constexpr std::uint32_t people = 1u << static_cast<int>(LayerType::Layer_Npc);
    for (const physics::Hit& hit : physics::PhysicsWorld::Current().CastRay(from, way, 500, people))
        if (const auto* bone = hit.collider->Object().Get<NpcCollider>();
            bone && bone->GetNpcCtrl() == &person)
            return hit.distance;
    // No bone met: 0 is never beyond a wall, so the caller doesn't take it as a hit through one.
    return 0;
}

/// Though the place hides him, and not its water. The edge of his own roof may be in the player's way: there
/// he leans out. An arm that sticks out of a closed door is seen.
bool CanBeHitUnseen(const Trial& trial, const NpcController& person) {
    constexpr float leans = 2.5f, thick = 0.1f; // metres
    const glm::vec3 eye = trial.played.level.View().eye;
    const auto isHidden = [&](glm::vec3 point) {
        return !trial.played.site.sight.IsFree(eye + leans * glm::normalize(point - eye), point);
    };
    const auto isHit = [&](glm::vec3 point) {
        const glm::vec3 way = glm::normalize(point - eye), from = eye + leans * way;
        if (std::ranges::count(Trial::InLine(eye, point), &person) == 0)
            return false;
        const auto wall = picture::FirstSeen(from, way, glm::distance(from, point), drawn);
        // Both distances are measured from the same point. With the wall at 20 m, a bone at 20.05
        // sticks out of it and is let pass, one at 20.3 is behind it.
        return wall && wall->matter != models::Matter::Water &&
               DistanceTo(person, from, way) > wall->distance + thick;
    };
    // Head and chest must both be hidden, but one of them that can be hit is enough.
    const std::array points{trial.ChestOf(person), trial.HeadOf(person)};
    return std::ranges::all_of(points, isHidden) && std::ranges::any_of(points, isHit);
}

} // namespace

void Falls::See(Trial& trial, const std::string& name) {
    const auto* person = dynamic_cast<const NpcController*>(&Trial::BodyOf(name));
    if (!person || !person->IsAlive())
        return;
    int& looks = looksThrough_[name];
    // A single look without such a hit sets the count back to 0, so only an unbroken row reaches
    // LooksOfStay.
    looks = CanBeHitUnseen(trial, *person) ? looks + 1 : 0;
    if (looks >= LooksOfStay)
        faults.emplace(name + " hidden", name + " can be shot through what hides him at " +
                                             Told(person->GetPlace().Position()));
    // Whom no bullet reaches now can't be shot down here, so the floor is tested only where he is
    // exposed.
    if (trial.LineTo(*person).first == LineOfFire::Blocked)
        return;
    if (IsOverDrawnFloor(*person))
        faults.emplace(name + " floor", name + " falls through the floor that is drawn at " +
                                            Told(person->GetPlace().Position()));
}

} // namespace levels
