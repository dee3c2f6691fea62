#pragma once

#include "engine/world/SceneObject.h"

namespace picture {
class Particles;
}

/// A missile to be placed in a scene: rises, then turns to its target until it touches anything.
class Missile : public Component {
public:
    // Authored.
    float MaximumRotationSpeed = 120; ///< degrees a second at full speed
    float AcceleratedVeocity = 12.8f, MaximumVelocity = 30;
    float MaximumLifeTime = 8, AccelerationPeriod = 0.5f; ///< seconds
    Ref<SceneObject> Target;
    Ref<picture::Particles> ps; ///< the explosion
    Ref<SceneObject> model;

    void OnFrame() override;
    void OnContact(const Contact&) override { Explode(); }
    const FieldList& Fields() const override;

private:
    void TurnTo(glm::vec3 direction, float seconds);
    void Explode();

    float CurrentVelocity = 0, lifeTime = 0;
    bool isMove = true;
};
