#pragma once

#include "engine/world/Component.h"

class RacingZombieCtrl;
enum class RacingObstacleType;
enum class ShakeLevel;
struct RacingObstacleEntity;

/// Something on the road of a race that the car can run into, and that figures turn back from. Its kind is
/// told by the name of its object. It wants a body, a solid collider and a trigger, all on that object.
/// What the car rammed while the nitro burnt is gone two seconds later.
class RacingObstacleCtrl : public Component {
public:
    // Authored.
    bool apply = true;       ///< else it never wakes
    float HurtValue = 0;     ///< hit points that it costs the car; that of its row counts more
    float SlowDownValue = 0; ///< metres a second that it costs the car
    float HitPower = 0;      ///< how hard it throws the car back; 0 for not at all
    float MassForceProportion = 0, MassForceProportionBurst = 0; ///< newtons of the push, for each kilogram
    /// From where the push comes: to the side where the car is, up, and along the road.
    glm::vec3 ExplosionDirection{0};

    RacingObstacleType GetObstacleType() const;
    ShakeLevel GetShakeLevel2Car() const;
    virtual void CollideWithCar(); ///< the car has hit it, and has done its own part
    /// A burst from the car's side. `offset` is where it comes from, to the side, up and along the road.
    static void PushAside(SceneObject& thing, float newtonsPerKilogram, glm::vec3 offset);

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnContact(const Contact& contact) override;
    const FieldList& Fields() const override;

private:
    void Meet(RacingZombieCtrl& zombie);

    const RacingObstacleEntity* entity_ = nullptr;
};
