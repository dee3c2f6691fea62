#pragma once

#include <glm/vec3.hpp>

#include <array>

namespace physics {

/// How a bone hangs on its parent: the same for all builds. Degrees of (pitch, yaw, roll) against the parent,
/// for the left side; the right one is its mirror image.
struct Limits {
    int parent; ///< -1 for the hips
    glm::vec3 low, high;
    glm::vec3 rest; ///< arms fly out and knees give way, until weight is stronger than the spring
    float spring;   ///< newton metres per radian
};

inline constexpr glm::vec3 none{0};
/// In the order of animation::Body::BoneNames.
inline constexpr std::array<Limits, 11> limits{{{-1, none, none, none, 0},
                                                {0, {-90, -25, -40}, {20, 25, 12}, {-8, -8, -14}, 24},
                                                {0, {-90, -25, -40}, {20, 25, 12}, {-8, -8, -14}, 24},
                                                {1, {0, -3, -3}, {115, 3, 3}, {18, 0, 0}, 12},
                                                {2, {0, -3, -3}, {115, 3, 3}, {18, 0, 0}, 12},
                                                {0, {-22, -25, -20}, {35, 25, 20}, {0, 6, 0}, 60},
                                                {5, {-140, -50, -110}, {50, 50, 15}, {-70, 0, -60}, 9},
                                                {5, {-140, -50, -110}, {50, 50, 15}, {-70, 0, -60}, 9},
                                                {6, {-130, -4, -4}, {0, 4, 4}, {-50, 0, 0}, 3},
                                                {7, {-130, -4, -4}, {0, 4, 4}, {-50, 0, 0}, 3},
                                                {5, {-35, -45, -25}, {40, 45, 25}, {0, 15, 5}, 8}}};

/// Those of the right side are mirrored, and pulled elsewhere: nobody falls evenly.
constexpr Limits LimitsOf(std::size_t bone) {
    Limits found = limits[bone];
    const bool isRight = bone == 2 || bone == 4 || bone == 7 || bone == 9;
    if (!isRight)
        return found;
    const float low = found.low.z;
    found.low.z = -found.high.z;
    found.high.z = -low;
    found.rest = {found.rest.x * 0.3f, -found.rest.y, found.rest.z * -0.7f};
    return found;
}

} // namespace physics
