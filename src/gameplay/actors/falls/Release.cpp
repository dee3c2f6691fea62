#include "gameplay/actors/falls/Release.h"

#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsWorld.h"

using physics::PhysicsWorld;

namespace {

bool Rides(const physics::Ragdoll& doll) { return doll.Object().GetAbove<physics::Body>(); }

/// The shortest way out of a door; none when he is in no door, or has no room.
glm::vec3 WayAside(const physics::Ragdoll& doll) {
    using enum animation::Limb;
    constexpr float inside = 0.07f; // metres: so much of his trunk or head is within something
    constexpr float girth = 0.2f;   // metres about his bones that have to be free
    constexpr float steps[]{0.15f, 0.3f, 0.45f, 0.6f, 0.75f, 0.9f, 1.05f};
    const std::uint32_t solid = doll.Solid();
    const auto touches = [&](animation::Limb limb, glm::vec3 aside, float radius) {
        return PhysicsWorld::Current().TouchesSphere(doll.JointOf(limb) + aside, radius, solid);
    };
    if (!touches(Spine, {}, inside) && !touches(Head, {}, inside))
        return glm::vec3(0);
    const glm::vec3 ahead = doll.GetPlace().Forward(), right = doll.GetPlace().Right();
    for (const float step : steps)
        for (const glm::vec3 way : {ahead, -ahead, right, -right})
            if (const glm::vec3 aside = way * step;
                !touches(Hips, aside, girth) && !touches(Spine, aside, girth) && !touches(Head, aside, girth))
                return aside;
    return glm::vec3(0);
}

/// How deep his feet are in what he stands on.
float DepthOf(const physics::Ragdoll& doll) {
    using enum animation::Limb;
    constexpr float shin = 0.42f;  // metres from a knee to the sole
    constexpr float thigh = 0.25f; // metres from his hips down to a knee: less, and he sits
    constexpr float over = 0.15f;  // metres above the knee: up to there it counts
    constexpr float level = 0.7f;  // share of a normal that looks up
    float depth = 0;
    for (const animation::Limb knee : {LowerLegLeft, LowerLegRight}) {
        const Transform& place = doll.Bone(knee)->GetPlace().World();
        if (doll.JointOf(Hips).y - place.position.y < thigh)
            return 0;
        const glm::vec3 foot = place.position + place.rotation * glm::vec3(0, -shin, 0);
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
