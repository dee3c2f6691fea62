#include "gameplay/actors/falls/Release.h"

#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/falls/Posture.h"
#include "gameplay/actors/falls/Ride.h"

using physics::PhysicsWorld;

namespace {

/// With nothing below his feet, as who vaults a wall: his legs go through it.
bool Leaps(const physics::Ragdoll& doll) {
    using enum animation::Limb;
    constexpr float down = 0.8f; // metres from a knee: his soles are half as far
    return std::ranges::all_of(std::array{LowerLegLeft, LowerLegRight}, [&](animation::Limb knee) {
        return PhysicsWorld::Current().CastRay(doll.JointOf(knee), {0, -1, 0}, down, doll.Solid()).empty();
    });
}

/// The shortest way out of a door or a wall; none when he is in neither, or has no room.
glm::vec3 WayAside(const physics::Ragdoll& doll) {
    using enum animation::Limb;
    constexpr float inside = 0.07f; // metres: so much of him is within something
    constexpr float girth = 0.2f;   // metres about the bones of his trunk that have to be free,
    constexpr float calf = 0.1f;    // and about his legs
    constexpr float steps[]{0.15f, 0.3f, 0.45f, 0.6f, 0.75f, 0.9f, 1.05f};
    const physics::Sought solid = doll.Solid();
    std::vector<glm::vec3> legs;
    if (Leaps(doll))
        for (const animation::Limb leg : {UpperLegLeft, UpperLegRight, LowerLegLeft, LowerLegRight}) {
            const glm::vec3 middle = doll.MiddleOf(leg);
            legs.insert(legs.end(), {middle, 2.f * middle - doll.JointOf(leg)});
        }
    const auto touches = [&](glm::vec3 point, float radius) {
        return PhysicsWorld::Current().TouchesSphere(point, radius, solid);
    };
    const auto legsTouch = [&](glm::vec3 aside, float radius) {
        return std::ranges::any_of(legs, [&](glm::vec3 leg) { return touches(leg + aside, radius); });
    };
    const glm::vec3 hips = doll.JointOf(Hips), spine = doll.JointOf(Spine), head = doll.JointOf(Head);
    if (!touches(spine, inside) && !touches(head, inside) && !legsTouch({}, inside))
        return glm::vec3(0);
    const glm::vec3 ahead = doll.GetPlace().Forward(), right = doll.GetPlace().Right();
    for (const float step : steps)
        for (const glm::vec3 way : {ahead, -ahead, right, -right})
            if (const glm::vec3 aside = way * step; !touches(hips + aside, girth) &&
                                                    !touches(spine + aside, girth) &&
                                                    !touches(head + aside, girth) && !legsTouch(aside, calf))
                return aside;
    return glm::vec3(0);
}

/// How deep his feet are in what he stands on.
float DepthOf(const physics::Ragdoll& doll) {
    using enum animation::Limb;
    constexpr float over = 0.15f; // metres above the knee: up to there it counts
    constexpr float level = 0.7f; // share of a normal that looks up
    float depth = 0;
    for (const animation::Limb knee : {LowerLegLeft, LowerLegRight}) {
        const Transform& place = doll.Bone(knee)->GetPlace().World();
        if (doll.JointOf(Hips).y - place.position.y < Posture::Thigh)
            return 0;
        const glm::vec3 foot = place.position + place.rotation * glm::vec3(0, -Posture::Shin, 0);
        for (const physics::Hit& hit :
             PhysicsWorld::Current().Between(place.position + glm::vec3(0, over, 0), foot, doll.Solid()))
            if (hit.normal.y > level && hit.collider->Object().name != physics::ModelColliders::Water)
                depth = std::max(depth, hit.point.y - foot.y);
    }
    return depth;
}

} // namespace

void Release(physics::Ragdoll& doll) {
    constexpr float sole = 0.1f; // metres: anybody stands so deep
    if (!doll.HasTrunkAndLegs())
        return;
    if (!Rides(doll)) // who rides passes through tunnels
        doll.Shift(WayAside(doll));
    else if (const float depth = DepthOf(doll); depth > sole)
        doll.Shift({0, depth, 0});
}
