/*
 * Holds the one physics component, creates it on demand and passes each step's touches on to the
 * scene objects. Creation hooks Step into the world's simulation, so no one else has to call it.
 * Every touch is told to both sides in turn, and whether they can still touch is checked anew
 * before each call.
 */
#include "engine/physics/BulletWorld.h"

namespace physics {

namespace {

Ref<PhysicsWorld> current;

/// What was switched off or destroyed by an earlier handler is told no more.
bool CanTouch(const Touching& touch) {
    return std::ranges::all_of(touch.sides, [](const auto& side) { return side && side->IsActive(); });
}

// Tells the collider's own object, then that of its body if it is another one. References are held
// because the first handler may destroy either.
void Tell(const Touching& touch, std::size_t side) {
    if (!CanTouch(touch))
        return;
    const Collider& self = *touch.sides[side];
    Collider& other = *touch.sides[1 - side];
    const Contact contact{other, touch.solid, touch.point};
    const Ref<SceneObject> own = &self.Object(), whole = self.GetBody() ? &self.GetBody()->Object() : nullptr;
    own->Touch(contact);
    if (whole && !(whole == own) && CanTouch(touch))
        whole->Touch(contact);
}

} // namespace

PhysicsWorld::PhysicsWorld() = default;
PhysicsWorld::~PhysicsWorld() = default;

PhysicsWorld* PhysicsWorld::Existing() { return current.Get(); }

PhysicsWorld& PhysicsWorld::Current() {
    if (!current) {
        SceneObject& object = World::Current().Create("Physics");
        object.LiveAcrossScenes();
        current = &object.Add<PhysicsWorld>();
    }
    return *current;
}

void PhysicsWorld::OnCreated() {
    bullet_ = std::make_unique<Bullet>();
    GetWorld().simulate.Add({this, &PhysicsWorld::Step});
}

void PhysicsWorld::Step() {
    ++allSteps_;
    for (const Touching& touch : bullet_->Step()) {
        Tell(touch, 0);
        Tell(touch, 1);
    }
}

glm::vec3 PhysicsWorld::Gravity() const { return From(bullet_->getGravity()); }

void PhysicsWorld::SetGravity(glm::vec3 gravity) {
    if (!std::isfinite(gravity.x + gravity.y + gravity.z))
        throw std::invalid_argument("gravity that is no number");
    bullet_->setGravity(To(gravity));
    // Bullet keeps gravity in each body, and its own setter passes over those asleep.
    for (const auto& lump : bullet_->lumps) {
        if (lump->falls && lump->rigid)
            lump->ApplySettings(To(gravity));
    }
}

} // namespace physics
