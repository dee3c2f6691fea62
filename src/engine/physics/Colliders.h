#pragma once

#include "engine/models/Placement.h"

#include <cstdint>
#include <string>
#include <vector>

namespace physics {

using models::Placement;

struct Shape {
    enum class Kind { Box, Sphere, Capsule, Mesh };
    Kind kind = Kind::Box;
    glm::vec3 size{1};                ///< Width, height and depth; round shapes take their width from x.
    std::vector<glm::vec3> triangles; ///< Of a mesh, three corners each. A mesh stands still.
};

enum class Motion {
    Still,
    Moved, ///< By scripts and animation, whatever stands in the way.
    Free,  ///< By forces.
};

struct ColliderInfo {
    Shape shape;
    Placement placement; ///< Of the middle of the shape.
    std::string tag;
    int layer = 0;
    Motion motion = Motion::Still;
    bool trigger = false; ///< Notices touches and stops nothing.
    float mass = 1;       ///< Kilograms.
    float friction = 0.8f;
    int family = 0; ///< Colliders of one family never meet; 0 is none.
};

/// Names a collider for good: one that was removed is never found again.
struct ColliderId {
    std::uint32_t slot = 0, serial = 0;
    auto operator<=>(const ColliderId&) const = default; // NOLINT(modernize-use-nullptr): not a pointer
};

struct Hit {
    ColliderId collider;
    glm::vec3 point, normal;
    float distance;
};

/// Holds two free colliders together at one point. The angles are those of the second one as seen from the
/// first.
struct Joint {
    ColliderId first, second;
    Placement inFirst, inSecond;
    glm::vec3 low, high; ///< Degrees around x, y and z. Those of y must stay within 80.
    glm::vec3 rest{0};   ///< Where the spring pulls it.
    float spring = 0;    ///< Newton metres per radian.
};

} // namespace physics
