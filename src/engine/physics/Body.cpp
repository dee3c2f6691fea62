/*
 * Passes the settings and forces of a body on to Bullet. Whatever touches the simulation asks
 * Moving for the lump first and does nothing without one. Settings are stored in any case; a
 * change in whether forces move the body asks for a rebuild, other changes only apply the settings
 * to the lump. Changes of speed and pushes all end in one impulse at a point, while spin and
 * turning pushes go to the rigid body directly.
 */
#include "engine/physics/Body.h"

#include "engine/physics/BulletWorld.h"

namespace physics {

FIELDS(Body, kinematic, gravity, mass, drag, spinDrag, moves, turns, friction)

namespace {
constexpr float step = static_cast<float>(Clock::PhysicsStep);

void RequireNumber(float value) {
    if (!std::isfinite(value))
        throw std::invalid_argument("a force or speed that is no number");
}
// One check of the sum will do: a single NaN or infinity makes it not finite, and opposite
// infinities add up to NaN.
void RequireNumbers(glm::vec3 values) { RequireNumber(values.x + values.y + values.z); }
} // namespace

void Body::OnEnabled() { Rebuild(); }
void Body::OnDisabled() { Rebuild(); }

void Body::SetKinematic(bool isKinematic) {
    if (std::exchange(kinematic, isKinematic) != isKinematic)
        Rebuild();
}

void Body::SetGravity(bool hasGravity) {
    gravity = hasGravity;
    Apply();
}

void Body::SetMass(float kilograms) {
    // Written as a negation so that NaN is refused too, since it fails every comparison.
    if (!(kilograms > 0 && kilograms < 1e9f))
        throw std::invalid_argument("a body weighs something");
    mass = kilograms;
    Apply();
}

void Body::SetDrag(float ofSpeed, float ofSpin) {
    RequireNumber(ofSpeed + ofSpin);
    drag = ofSpeed;
    spinDrag = ofSpin;
    Apply();
}

void Body::SetFriction(float share) {
    RequireNumber(share);
    friction = share;
    Apply();
}

void Body::SetFreedom(glm::vec3 toMove, glm::vec3 toTurn) {
    // Has to be read before the new values are stored. Freezing one axis of a falling body only
    // applies settings; freezing all of them ends its movement by forces and rebuilds.
    const bool moved = MovesByForces();
    moves = toMove;
    turns = toTurn;
    moved == MovesByForces() ? Apply() : Rebuild();
}

glm::vec3 Body::Speed() const {
    const Lump* lump = Moving();
    return lump ? From(lump->rigid->getLinearVelocity()) : glm::vec3(0);
}

// Goes by the difference: from 1 to 4 metres a second at a mass of 2 is a blow of 6 newton
// seconds, which Bullet divides by the mass again.
void Body::SetSpeed(glm::vec3 speed) { AddSpeed(speed - Speed()); }

glm::vec3 Body::Spin() const {
    const Lump* lump = Moving();
    return lump ? glm::degrees(From(lump->rigid->getAngularVelocity())) : glm::vec3(0);
}

void Body::SetSpin(glm::vec3 spin) {
    RequireNumbers(spin);
    if (Lump* lump = Moving()) {
        // Bullet does not wake a sleeping body for a new speed or impulse, so it is woken first
        // here and in the pushes below.
        lump->rigid->activate();
        lump->rigid->setAngularVelocity(To(glm::radians(spin)));
    }
}

void Body::Sleep() {
    if (Lump* lump = Moving()) {
        lump->rigid->setLinearVelocity({0, 0, 0});
        lump->rigid->setAngularVelocity({0, 0, 0});
        lump->rigid->forceActivationState(ISLAND_SLEEPING);
    }
}

// Also true for a body that forces do not move.
bool Body::IsAsleep() const {
    const Lump* lump = Moving();
    return !lump || !lump->rigid->isActive();
}

void Body::AddSpeed(glm::vec3 change) { Strike(change * mass); }
// A force over one step is an impulse, so a lasting push has to be repeated in every step.
void Body::Push(glm::vec3 newtons) { Strike(newtons * step); }

void Body::PushTurn(glm::vec3 newtonMetres) {
    RequireNumbers(newtonMetres);
    if (Lump* lump = Moving()) {
        lump->rigid->activate();
        // Bullet expects the torque in the axes of the world, hence the rotation.
        lump->rigid->applyTorqueImpulse(To(GetPlace().Rotation() * newtonMetres * step));
    }
}

void Body::Strike(glm::vec3 newtonSeconds) {
    RequireNumbers(newtonSeconds);
    if (const Lump* lump = Moving())
        Strike(newtonSeconds, From(lump->rigid->getWorldTransform().getOrigin()));
}

void Body::Strike(glm::vec3 newtonSeconds, glm::vec3 at) {
    RequireNumbers(newtonSeconds + at);
    if (Lump* lump = Moving()) {
        lump->rigid->activate();
        lump->rigid->applyImpulse(To(newtonSeconds), To(at) - lump->rigid->getWorldTransform().getOrigin());
    }
}

void Body::Burst(float newtons, glm::vec3 from, float radius) {
    const Lump* lump = Moving();
    if (!lump || !(radius > 0))
        return;
    const glm::vec3 middle = lump->First().GetPlace().World().ToWorld(lump->First().Centre());
    const float away = glm::distance(middle, from);
    // Fades evenly: at 1 metre of a radius of 4, three quarters of the force are left. Almost at
    // the centre there is no usable direction, so the push goes straight up.
    if (away < radius)
        Push((away > 1e-4f ? (middle - from) / away : glm::vec3(0, 1, 0)) * newtons * (1 - away / radius));
}

bool Body::MovesByForces() const { return !kinematic && (moves != glm::vec3(0) || turns != glm::vec3(0)); }

void Body::Rebuild() {
    if (PhysicsWorld* world = PhysicsWorld::Existing())
        world->bullet_->WantBelow(Object());
}

void Body::Apply() {
    if (Lump* lump = Moving())
        lump->ApplySettings(PhysicsWorld::Current().bullet_->getGravity());
}

Lump* Body::Moving() const {
    PhysicsWorld* world = PhysicsWorld::Existing();
    return world && IsActive() ? world->bullet_->Falling(*this) : nullptr;
}

} // namespace physics
