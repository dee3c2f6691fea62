#pragma once

#include "engine/world/SceneObject.h"

namespace physics {

struct Lump;

/// Lets its object move: by scripts and animation when it is kinematic, else by forces. Then all solid
/// colliders on and below the object move as one, and its place is written back after every physics step.
/// A place that scripts or a parent change meanwhile is taken over, and the speed stays. Only a collider with
/// a body begins a touch, so whatever moves wants one.
class Body : public Component {
public:
    const FieldList& Fields() const override;
    void OnEnabled() override;
    void OnDisabled() override;

    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool isKinematic);
    void SetGravity(bool hasGravity);
    float Mass() const { return mass; }
    void SetMass(float kilograms);
    void SetDrag(float ofSpeed, float ofSpin); ///< shares lost in a second
    void SetFriction(float share);             ///< 0 is ice
    /// For each axis of the world 1, or 0 to freeze it. One that is frozen altogether follows its parent.
    void SetFreedom(glm::vec3 toMove, glm::vec3 toTurn);
    void Freeze() { SetFreedom(glm::vec3(0), glm::vec3(0)); }

    // Everything below does nothing while the body is off or not moved by forces.
    glm::vec3 Speed() const; ///< metres a second
    void SetSpeed(glm::vec3 speed);
    glm::vec3 Spin() const; ///< degrees a second about the axes of the world
    void SetSpin(glm::vec3 spin);
    void Sleep(); ///< until something touches or pushes it
    bool IsAsleep() const;

    void AddSpeed(glm::vec3 change);       ///< whatever its mass
    void Push(glm::vec3 newtons);          ///< for one physics step
    void PushTurn(glm::vec3 newtonMetres); ///< for one physics step, about its own axes
    void Strike(glm::vec3 newtonSeconds);  ///< a blow against its middle
    void Strike(glm::vec3 newtonSeconds, glm::vec3 at);
    /// For one physics step, away from a point; weaker towards the radius, nothing beyond it.
    void Burst(float newtons, glm::vec3 from, float radius);

private:
    friend class PhysicsWorld;
    friend struct Lump;
    friend class Ragdoll;
    bool MovesByForces() const;
    void Rebuild();       ///< with all colliders that belong to it
    void Apply();         ///< the settings below
    Lump* Moving() const; ///< null while forces do not move it

    // Authored, so named as in content.
    bool kinematic = false;
    bool gravity = true;
    float mass = 1;
    float drag = 0, spinDrag = 0.05f;
    glm::vec3 moves{1}, turns{1};
    float friction = 0.8f;

    Lump* lump_ = nullptr;     ///< while forces move it
    std::uint32_t family_ = 0; ///< colliders of one family touch only when both fall; 0 is none
};

} // namespace physics
