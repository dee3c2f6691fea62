#include "gameplay/actors/falls/Buoyancy.h"

#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/falls/Posture.h"
#include "gameplay/actors/falls/Ride.h"
#include "gameplay/actors/vehicles/VehicleController.h"

using physics::PhysicsWorld;

namespace {

/// Of one who stands in a hole in the ice, or comes up through a hatch: on three sides at least there is
/// floor. The top of a wall, over which he climbs, is none.
bool IsHole(const physics::Ragdoll& doll, glm::vec3 face) {
    constexpr float aside = 0.6f; // metres
    constexpr float even = 0.15f; // metres up or down
    const Transform& place = doll.GetPlace().World();
    return std::ranges::count_if(
               std::array{place.Forward(), -place.Forward(), place.Right(), -place.Right()},
               [&](glm::vec3 way) {
                   const glm::vec3 from = face + aside * way + glm::vec3(0, even, 0);
                   return !PhysicsWorld::Current().CastRay(from, {0, -1, 0}, 2 * even, doll.Solid()).empty();
               }) > 2;
}

} // namespace

void Buoyancy::Enter(physics::Ragdoll& doll, bool sits) {
    using enum animation::Limb;
    constexpr float floating = 0.17f; // metres of a bone above the water
    constexpr float above = 2;        // metres over his hips: a roof there is no water
    constexpr float deep = 0.6f;      // metres from his soles up to a floor in which he stands,
    constexpr float crown = 0.33f;    // and from his neck at most: his hair
    line_ = -std::numeric_limits<float>::infinity();
    if (!doll.HasTrunkAndLegs())
        return;
    const float foot = doll.JointOf(LowerLegLeft).y - Posture::Shin, neck = doll.JointOf(Head).y;
    const glm::vec3 sky = doll.JointOf(Hips) + glm::vec3(0, above, 0);
    const std::vector<physics::Hit> faces =
        PhysicsWorld::Current().CastRay(sky, {0, -1, 0}, sky.y - foot, doll.Solid());
    const auto isAbout = [&](const physics::Hit& hit) {
        return !sits && !Rides(doll) && hit.point.y > foot + deep && hit.point.y < neck + crown;
    };
    bool isInHole = false;
    for (const physics::Hit& hit : faces) {
        const bool isHole = isAbout(hit) && !hit.collider->GetBody() && IsHole(doll, hit.point);
        isInHole |= isHole;
        if (!isHole && hit.collider->Object().name != physics::ModelColliders::Water)
            continue;
        line_ = hit.point.y + floating;
        doll.PassThrough(*hit.collider);
    }
    for (const physics::Hit& hit : faces) // the frame of a hatch
        if (isInHole && hit.collider->Object().GetAbove<VehicleController>())
            doll.PassThrough(*hit.collider);
}

void Buoyancy::Bear(const physics::Ragdoll& doll) const {
    constexpr float soft = 0.1f;         // metres under the line at which the water bears all of him
    constexpr float haste = 4;           // shares of his depth by which he rises in a second,
    constexpr float fastest = 1;         // and metres
    constexpr glm::vec3 thick{2, 10, 2}; // shares of his speed that he loses in a second
    const glm::vec3 weight = PhysicsWorld::Current().Gravity();
    for (std::size_t i = 0; i < animation::limbCount && IsIn(); ++i) {
        physics::Body* bone = doll.Bone(static_cast<animation::Limb>(i));
        const float depth = bone ? line_ - bone->GetPlace().Position().y : -soft;
        if (depth <= -soft)
            continue;
        const glm::vec3 rise(0, glm::clamp(haste * depth, 0.f, fastest), 0);
        bone->Push(bone->Mass() * std::min(1 + depth / soft, 1.f) *
                   (thick * (rise - bone->Speed()) - weight));
    }
}
