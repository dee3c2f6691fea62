/*
 * Builds the matrix that puts a held thing into the right hand, its z axis turned the way the grip
 * asks for.
 */
#include "engine/animation/HeldThing.h"

namespace animation {

glm::mat4 PlaceHeld(const Skeleton& skeleton, const Pose& pose, Grip grip) {
    const BonePlacements bones = skeleton.PlacementsOf(pose);
    const Placement& arm = bones[Index(Limb::LowerArmRight)];
    const glm::vec3 hand(0, -elbowToGrip, 0), at = arm * hand;
    // In the order of Grip, whose value is the index.
    const glm::vec3 ways[] = {arm.rotation * hand, bones[Index(Limb::LowerArmLeft)] * hand - at,
                              at - bones[Index(Limb::Head)] * glm::vec3(0.03f, 0, 0)};
    const glm::vec3 forwards = glm::normalize(ways[static_cast<std::size_t>(grip)]);
    // Near the vertical the cross product with the world's up would vanish, so the arm's own z
    // axis steps in.
    const glm::vec3 up = std::abs(forwards.y) < 0.9f ? glm::vec3(0, 1, 0) : arm.rotation * glm::vec3(0, 0, 1);
    const glm::vec3 right = glm::normalize(glm::cross(up, forwards));
    return glm::mat4(glm::vec4(right, 0), glm::vec4(glm::cross(forwards, right), 0), glm::vec4(forwards, 0),
                     glm::vec4(at, 1));
}

} // namespace animation
