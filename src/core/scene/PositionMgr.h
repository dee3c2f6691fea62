#pragma once

#include "core/TSingleton.h"

#include <glm/vec3.hpp>

namespace picture {
class Camera;
}

/// Where a place in the world is on the window layer, for numbers that rise from whoever was hit: pixels from
/// the top left, with the depth in front of the camera as third number.
class PositionMgr : public TSingleton<PositionMgr> {
public:
    /// What the player of the running mission looks through; null without one. The mission's floor sets it.
    static inline const picture::Camera* (*playerCamera)() = []() -> const picture::Camera* {
        return nullptr;
    };

    glm::vec3 GetLocalPosHited(glm::vec3 place) const; ///< zero without a player
    glm::vec3 GetLocalPosHited(const picture::Camera& camera, glm::vec3 place) const;
};
