#pragma once

#include "app/IHitAble.h"
#include "engine/world/Component.h"

/// A weak point of a vehicle, such as its tank. Takes one hit and tells it with VitalPartHited; the vehicle
/// listens.
class VitalPartCtrl : public Component, public IHitAble {
public:
    bool invincible = false;

    void OnFirstFrame() override;
    const FieldList& Fields() const override;

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override;
    physics::Collider* CurCollider() const override;
};
