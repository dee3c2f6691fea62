#pragma once

#include "app/IHitAble.h"
#include "engine/physics/Collider.h"

/// One hit of a shot.
struct HitInfo {
    Ref<IHitAble> hitAble; ///< empty for a wall, the ground and the body of a vehicle
    float damage = 0;
    glm::vec3 point{0};
    Ref<physics::Collider> collider;
    HitPos hitPos = HitPos::None;
    HitType hitType = HitType::None;
    float force = 0;
    glm::vec3 direction{0}; ///< of the push, level
};
