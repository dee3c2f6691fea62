#pragma once

#include "engine/physics/PhysicsWorld.h"

#include <optional>

#include <glm/glm.hpp>

/// Where somebody can lie at full length.
struct LyingPlace {
    glm::vec3 hips{0}, way{0}; ///< the way leads from his feet to his head

    glm::vec3 At(float metres) const { return hips + way * metres; }
};

struct LyingRoom {
    physics::Sought solid;  ///< what bears him, or is in his way
    float length = 1;       ///< 1 for who is 1.8 m tall
    bool isThrough = false; ///< also behind what is in his way
};

/// The nearest to how he is now, on one floor.
std::optional<LyingPlace> FindLyingPlace(const LyingPlace& now, const LyingRoom& room);
