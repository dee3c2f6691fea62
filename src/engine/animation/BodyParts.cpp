/*
 * Gives each of eleven limbs a box or a rounded shape, and finds how low a posed body reaches.
 * Left and right limbs share an entry.
 */
#include "engine/animation/BodyParts.h"

#include <algorithm>

namespace animation {

namespace {

const BodyPart trunkParts[3] = {{true, {0.34f, 0.24f, 0.24f}, 0.94f, 14},
                                {true, {0.36f, 0.42f, 0.24f}, 1.27f, 20},
                                {false, {0.23f, 0.32f, 0.23f}, 1.68f, 5}};
const BodyPart pairedParts[4] = {{false, {0.11f, 0.34f, 0.11f}, 1.265f, 3},
                                 {false, {0.09f, 0.36f, 0.09f}, 0.955f, 2.5f},
                                 {false, {0.17f, 0.50f, 0.17f}, 0.70f, 8},
                                 {false, {0.12f, 0.50f, 0.12f}, 0.25f, 5}};

} // namespace

const BodyPart& BodyPartOf(std::size_t limb) {
    // Valid for 0 to 10: 3 and 4 give the first pair, 9 and 10 the last.
    return limb < 3 ? trunkParts[limb] : pairedParts[(limb - 3) / 2];
}

float LowestPoint(const BonePlacements& bones, const Skeleton& skeleton, float size) {
    float low = 1e9f;
    for (std::size_t i = 0; i < limbCount; ++i) {
        const BodyPart& part = BodyPartOf(i);
        const glm::vec3 half = part.size * size / 2.f,
                        down = glm::abs(glm::conjugate(bones[i].rotation) * glm::vec3(0, 1, 0));
        // A box reaches by its tilted half sizes, a capsule by its radius plus the upright part of
        // its core. With halves 0.085 and 0.25 it reaches 0.25 standing and 0.085 lying.
        const float reach = part.isBox ? glm::dot(half, down) : half.x + down.y * (half.y - half.x);
        low = std::min(low, (bones[i] * (MiddleOf(i, skeleton) * size)).y - reach);
    }
    return low;
}

} // namespace animation
