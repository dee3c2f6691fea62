/*
 * Holds the solid shape of each limb, left and right sharing one, and finds how low a posed body
 * reaches.
 */
#include "engine/animation/figures/BodyParts.h"

#include <algorithm>

namespace animation {

namespace {

const BodyPart hips{true, {0.34f, 0.24f, 0.24f}, 0.94f, 14}, spine{true, {0.36f, 0.42f, 0.24f}, 1.27f, 20},
    head{false, {0.23f, 0.32f, 0.23f}, 1.68f, 5}, upperArm{false, {0.11f, 0.34f, 0.11f}, 1.265f, 3},
    lowerArm{false, {0.09f, 0.36f, 0.09f}, 0.955f, 2.5f}, upperLeg{false, {0.17f, 0.50f, 0.17f}, 0.70f, 8},
    lowerLeg{false, {0.12f, 0.50f, 0.12f}, 0.25f, 5};
// Must stay in the order of Limb, whose index picks the part.
const BodyPart* const parts[limbCount] = {&hips,     &upperLeg, &upperLeg, &lowerLeg, &lowerLeg, &spine,
                                          &upperArm, &upperArm, &lowerArm, &lowerArm, &head};

} // namespace

const BodyPart& BodyPartOf(std::size_t limb) { return *parts[limb]; }

float LowestPoint(const BonePlacements& bones, const Skeleton& skeleton, float size) {
    float low = 1e9f;
    for (std::size_t i = 0; i < limbCount; ++i) {
        const BodyPart& part = BodyPartOf(i);
        // The world's vertical as the limb sees it; the sign is dropped because the shapes are
        // symmetric.
        const glm::vec3 half = part.size * size / 2.f,
                        down = glm::abs(glm::conjugate(bones[i].rotation) * glm::vec3(0, 1, 0));
        // Half the height the part covers. An upper arm of size 1 reaches 0.17 when upright and
        // 0.055, its radius, when level.
        const float reach = part.isBox ? glm::dot(half, down) : half.x + down.y * (half.y - half.x);
        low = std::min(low, (bones[i] * (MiddleOf(i, skeleton) * size)).y - reach);
    }
    return low;
}

} // namespace animation
