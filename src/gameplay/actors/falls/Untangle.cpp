#include "gameplay/actors/falls/Untangle.h"

#include "engine/physics/PhysicsWorld.h"

using animation::Limb;
using physics::Hit;
using physics::PhysicsWorld;

namespace {

/// People who fell before him do not: they fall with him. Nor does the ground below a carriage.
bool BearsHim(const Hit& hit, bool isAboard) {
    const physics::Body* body = hit.collider->GetBody();
    return body ? body->IsKinematic() : !isAboard;
}

/// He passes through all of a carriage, or through nothing of it.
bool AreOne(const physics::Collider& a, const physics::Collider& b) {
    return &a == &b || (a.GetBody() && a.GetBody() == b.GetBody());
}

} // namespace

void Untangle(physics::Ragdoll& doll, bool isAboard) {
    constexpr float far = 5;      // metres from his hips down to what may bear him
    constexpr float drop = 1.1f;  // metres from one floor to the next: deeper, and the first alone bears him
    constexpr float level = 0.7f; // of a normal that looks up: a floor, out of which his limbs rise again
    const physics::Sought solid = doll.Solid();
    std::vector<Hit> below =
        PhysicsWorld::Current().CastRay(doll.MiddleOf(Limb::Hips), {0, -1, 0}, far, solid);
    std::erase_if(below, [&](const Hit& hit) { return !BearsHim(hit, isAboard); });
    std::vector<Hit> things;
    for (std::size_t i = 0; i < animation::limbCount; ++i) {
        const auto limb = static_cast<Limb>(i);
        if (!doll.Bone(limb))
            continue;
        const glm::vec3 joint = doll.JointOf(limb), end = 2.f * doll.MiddleOf(limb) - joint;
        for (const Hit& hit : PhysicsWorld::Current().Between(joint, end, solid))
            if (hit.normal.y < level)
                things.push_back(hit);
    }
    const bool isBorneWithout = std::ranges::any_of(below, [&](const Hit& floor) {
        return floor.distance < below.front().distance + drop &&
               std::ranges::none_of(things,
                                    [&](const Hit& hit) { return AreOne(*hit.collider, *floor.collider); });
    });
    for (const Hit& thing : things)
        if (isBorneWithout)
            doll.PassThrough(*thing.collider);
}
