/*
 * Works out where a held thing sits and which way it points: at the gripping hand, along a
 * direction chosen by the grip.
 */
#include "engine/animation/figures/HeldThing.h"

namespace animation {

Placement PlaceHeld(const BonePlacements& bones, Grip grip) {
    const Placement& arm = bones[Index(grip == Grip::LeftHand ? Limb::LowerArmLeft : Limb::LowerArmRight)];
    const glm::vec3 hand(0, -elbowToGrip, 0), at = arm * hand;
    const glm::vec3 ahead = bones[Index(Limb::Hips)].rotation * glm::vec3(0, 0, 1);
    // Indexed by Grip, so the order must follow that enum.
    const glm::vec3 ways[] = {arm.rotation * hand, bones[Index(Limb::LowerArmLeft)] * hand - at,
                              at - bones[Index(Limb::Head)] * glm::vec3(0.03f, 0, 0),
                              glm::vec3(ahead.x, 0, ahead.z + 1e-4f), arm.rotation * hand};
    const glm::vec3 forwards = glm::normalize(ways[static_cast<std::size_t>(grip)]);
    // World up is no use when the thing points within about 26 degrees of the vertical, as the
    // cross product then shrinks towards zero.
    const glm::vec3 up = std::abs(forwards.y) < 0.9f ? glm::vec3(0, 1, 0) : arm.rotation * glm::vec3(0, 0, 1);
    const glm::vec3 right = glm::normalize(glm::cross(up, forwards));
    return {at, glm::quat_cast(glm::mat3(right, glm::cross(forwards, right), forwards))};
}

} // namespace animation
