#pragma once

#include "engine/animation/figures/Skeleton.h"

namespace animation {

/// The solid shape of a limb: what bullets hit and what lies on the ground. For a person of 1.8 m.
struct BodyPart {
    bool isBox; ///< Or a capsule, as wide as size.x and as high as size.y.
    glm::vec3 size;
    float height; ///< Of its middle above the ground, when the person stands.
    float mass;
};

const BodyPart& BodyPartOf(std::size_t limb);

/// From the joint of the limb to the middle of its part.
inline glm::vec3 MiddleOf(std::size_t limb, const Skeleton& skeleton) {
    return {0, BodyPartOf(limb).height - skeleton.JointOf(static_cast<Limb>(limb)).y, 0};
}

/// Height of the lowest point of all parts.
float LowestPoint(const BonePlacements& bones, const Skeleton& skeleton, float size = 1);

} // namespace animation
