#pragma once

#include "engine/stage/Content.h"

#include "engine/physics/Ragdoll.h"

namespace stage {

/// One way to be hit and to fall, in the yard of `land/yard`. Tests and pictures share these.
struct Fall {
    const char* name;
    const char* clip;
    glm::vec3 at;
    float yaw;
    animation::Limb hit;
    float from; ///< Degrees, seen from who is hit: 0 pushes forwards, 90 to the right.
    float push; ///< Newton seconds.
};

const std::vector<Fall>& Falls();

/// What becomes of it, 50 times a second from the hit on.
struct Fallen {
    std::vector<animation::Pose> poses;
    models::Placement where;
    float rest = -1;   ///< Seconds until it lay still; -1: never.
    float lowest = 9;  ///< Of all colliders, metres against the ground below.
    float stretch = 0; ///< Longest gap in a joint, metres.
    std::vector<models::Placement> colliders;
};

Fallen Perform(const Fall& fall, Content& content);

} // namespace stage
