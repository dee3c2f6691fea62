#pragma once

#include "engine/world/SceneObject.h"

namespace picture {
class Particles;
}

/// A barrel of oil beside the road of a race, for scripts that want to throw it about or blow it up.
class RacingObstacleInfo : public Component {
public:
    // Authored.
    Ref<picture::Particles> ExplosionPartical;
    float MassForceProportion = 0;
    glm::vec3 ExplosionDirection{0};

    void Activate();
    void Hide();
    void CollideWithCar();
    /// The child "BossOilDrum" gives way to "YouTongBaoZha".
    void DoBomb();

    void OnPhysicsStep() override;
    const FieldList& Fields() const override;
};
