#pragma once

#include <glm/vec3.hpp>

#include <array>
#include <optional>

class SceneObject;

namespace animation {

/// Where somebody's joints are in the world, however he stands or lies. Of two the left one comes first.
struct BodyPoints {
    glm::vec3 hips, spine, neck, crown; ///< the spine begins at the waist
    std::array<glm::vec3, 2> knees, ankles, elbows;

    /// Of the body on this object or below it. Empty when there is none, or when it lacks a bone.
    static std::optional<BodyPoints> Of(const SceneObject& person);
};

} // namespace animation
