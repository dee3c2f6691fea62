#pragma once

#include "core/Types.h"

#include <glm/vec3.hpp>

#include <string>

class Place;
namespace physics {
class Collider;
}

/// Whatever a shot, a blast or a blow can hurt: a bone of a person, a prop, a vehicle, a target. A shot hits
/// all things of one name at most once, so every collider of one actor answers its actor's name.
class IHitAble {
public:
    virtual ~IHitAble() = default;

    /// `collider` may be null. What a hit does is up to the thing.
    virtual void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force,
                       glm::vec3 direction, HitPos pos, HitType type) = 0;
    virtual Place& CurTransform() = 0;
    virtual std::string GetName() const = 0;
    virtual physics::Collider* CurCollider() const = 0;
};
