#include "gameplay/actors/falls/Posture.h"

#include "engine/physics/PhysicsWorld.h"

bool Posture::IsOver(glm::vec3 point, float height) const {
    return std::abs(point.y - waterline_) < height ||
           !physics::PhysicsWorld::Current().CastRay(point, {0, -1, 0}, height, doll_.Solid()).empty();
}

bool Posture::Stands() const {
    using enum animation::Limb;
    constexpr float straight = 0.52f; // metres from the middle of a shin up to his hips; 0.65 is upright
    const float shins = (doll_.MiddleOf(LowerLegLeft).y + doll_.MiddleOf(LowerLegRight).y) / 2;
    return doll_.JointOf(Hips).y - shins > straight;
}

bool Posture::Sits() const {
    using enum animation::Limb;
    constexpr float seated = 0.3f; // metres from his hips to the seat
    if (!doll_.HasTrunkAndLegs() || Lies())
        return false;
    const float knees = (doll_.JointOf(LowerLegLeft).y + doll_.JointOf(LowerLegRight).y) / 2;
    return knees > doll_.JointOf(Hips).y - Thigh && IsOver(doll_.JointOf(Hips), seated);
}

bool Posture::Lies() const {
    using enum animation::Limb;
    constexpr float thick = 0.27f;   // metres from the middle of his trunk to the floor; 0.12 is flat
    constexpr float thin = 0.23f;    // metres from the middle of a shin to the floor; 0.06 is flat
    constexpr float raised = 0.15f;  // metres of a shin's middle over its knee
    constexpr float straight = 1.2f; // metres from his shins to his head; 1.43 is upright
    constexpr float bent = 0.25f;    // metres of his hips over or below the line between the two, twice
    constexpr float steep = 0.82f;   // metres of his head over his shins, or below them: more than on stairs
    constexpr float apart = 0.3f;    // metres of one shin over the other: more, and it hangs on something
    const glm::vec3 hips = doll_.MiddleOf(Hips), head = doll_.MiddleOf(Head),
                    shins[]{doll_.MiddleOf(LowerLegLeft), doll_.MiddleOf(LowerLegRight)},
                    legs = (shins[0] + shins[1]) / 2.f;
    return glm::distance(head, legs) > straight * doll_.Object().place.World().scale.y &&
           std::abs(head.y - legs.y) < steep && std::abs(head.y + legs.y - 2 * hips.y) < bent &&
           std::abs(shins[0].y - shins[1].y) < apart && IsOver(hips, thick) && IsOver(head, thick) &&
           IsOver(shins[0], thin) && IsOver(shins[1], thin) &&
           shins[0].y - doll_.JointOf(LowerLegLeft).y < raised &&
           shins[1].y - doll_.JointOf(LowerLegRight).y < raised;
}
