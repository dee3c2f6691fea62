/*
 * Colliders queue themselves for building when switched on or changed, and leave the physics world
 * at once when switched off.
 */
#include "engine/physics/BulletWorld.h"

namespace physics {

FIELDS(Collider, trigger, centre)

void Collider::OnEnabled() {
    PhysicsWorld::Bullet& bullet = *PhysicsWorld::Current().bullet_;
    number_ = ++bullet.lastNumber;
    bullet.Want(*this);
}

void Collider::OnDisabled() {
    // The world may be gone before its colliders, and then there is nothing to leave.
    if (PhysicsWorld* world = PhysicsWorld::Existing())
        world->bullet_->Remove(*this);
}

void Collider::SetTrigger(bool isTrigger) {
    if (std::exchange(trigger, isTrigger) != isTrigger)
        Rebuild();
}

void Collider::NoticeScenery(bool notices) {
    noticesScenery_ = notices;
    // Passed on directly, which spares a rebuild.
    if (lump_)
        lump_->noticesScenery = notices;
}

void Collider::SetCentre(glm::vec3 point) {
    centre = point;
    Rebuild();
}

Body* Collider::GetBody() const {
    // body_ is set when a wanted collider is built, so waiting ones come first.
    PhysicsWorld::Current().bullet_->CatchUp();
    return IsActive() ? body_.Get() : nullptr;
}

void Collider::Rebuild() {
    if (IsActive())
        PhysicsWorld::Current().bullet_->Want(*this);
}

} // namespace physics
