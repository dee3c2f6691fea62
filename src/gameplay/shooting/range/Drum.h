#pragma once

#include "app/IHitAble.h"
#include "engine/world/Component.h"

/// An empty drum that jumps when it is hit. Wants a physics::Body and a collider beside it.
class Drum : public Component, public IHitAble {
public:
    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override;
    physics::Collider* CurCollider() const override;

    int Hits() const { return hits_; }

private:
    int hits_ = 0;
};
