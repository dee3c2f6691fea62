/*
 * Keeps colliders and joints in a Bullet world and hands out ids for them instead of pointers. Add
 * checks the description, builds shape and body and files them in a slot; later calls look the id
 * up first and, except for Join, do nothing or return a neutral value when it is gone. Joints
 * refer to the bodies of two colliders, so they have to go before either body does. Step advances
 * the simulation, compares the touching pairs with those of the step before and reports the new
 * ones through onTouch.
 */
#include "engine/physics/BulletWorld.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace physics {

namespace {

/// While something falls, a step is worked out in parts: joints stay closed and nothing sinks into the
/// ground.
constexpr int partsWhenFalling = 4;

// For a mesh, `mesh` receives the triangle data. The Bullet shape only points to it, so the caller
// must keep it as long as the shape.
std::unique_ptr<btCollisionShape> ShapeOf(const Shape& shape, std::unique_ptr<btTriangleMesh>& mesh) {
    const glm::vec3 size = shape.size;
    if (shape.kind == Shape::Kind::Mesh) {
        if (shape.triangles.empty() || shape.triangles.size() % 3)
            throw std::invalid_argument("a mesh has three corners for each triangle");
        mesh = std::make_unique<btTriangleMesh>();
        for (std::size_t i = 0; i < shape.triangles.size(); i += 3) {
            mesh->addTriangle(To(shape.triangles[i]), To(shape.triangles[i + 1]), To(shape.triangles[i + 2]));
        }
        return std::make_unique<btBvhTriangleMeshShape>(mesh.get(), true);
    }
    // Written as a negation so that sizes that are no numbers fail as well. All three must be
    // positive, even for a sphere, which uses only x.
    if (!(size.x > 0 && size.y > 0 && size.z > 0 && glm::length(size) < 1e5f))
        throw std::invalid_argument("a collider has no size");
    if (shape.kind == Shape::Kind::Sphere)
        return std::make_unique<btSphereShape>(size.x / 2);
    // Bullet wants the length between the centres of the round ends: 0.5 by 1.8 gives radius 0.25
    // and 1.3 between them, 1.8 in all. One that is no longer than it is wide comes out as nearly
    // a ball.
    if (shape.kind == Shape::Kind::Capsule)
        return std::make_unique<btCapsuleShape>(size.x / 2, std::max(0.001f, size.y - size.x));
    auto box = std::make_unique<btBoxShape>(To(size / 2.f));
    // Bullet's usual margin of 0.04 would be too much for thin boxes: a plate of 0.08 gets 0.02.
    // The outer size stays the same.
    box->setMargin(std::min({0.04f, size.x / 4, size.y / 4, size.z / 4}));
    return box;
}

// The squared length is finite only if all three coordinates are, and not huge. The rotation must
// be of unit length within about half a percent.
bool IsPlace(const Placement& p) {
    return std::isfinite(glm::dot(p.position, p.position)) &&
           std::abs(glm::dot(p.rotation, p.rotation) - 1) < 0.01f;
}

// Sets one turning axis of a joint, which Bullet numbers from 3. Negating swaps the ends: -30 to
// 60 degrees becomes -60 to 30. If the joint stands at 45 by Bullet's count, the limit is widened
// to -60 to 45.
void SetRange(btGeneric6DofSpring2Constraint& made, const Joint& joint, int axis) {
    const float low = glm::radians(-joint.high[axis]),
                high = glm::radians(-joint.low[axis]); // Bullet counts backwards.
    // Who is hit with the arm behind the back keeps it there, instead of being torn into the limits.
    const float now = made.getAngle(axis);
    made.setLimit(axis + 3, std::min(low, now), std::max(high, now));
    if (joint.spring > 0) {
        made.enableSpring(axis + 3, true);
        made.setStiffness(axis + 3, joint.spring);
        made.setDamping(axis + 3, joint.spring * 0.1f);
        // Held within the range that was asked for, not the widened one, so the spring pulls an
        // overbent joint back into it.
        made.setEquilibriumPoint(axis + 3, glm::clamp(glm::radians(-joint.rest[axis]), low, high));
    }
}

} // namespace

Physics::Physics(const Layers& layers) : world_(std::make_unique<World>(layers)) {}
Physics::~Physics() = default;

ColliderId Physics::Add(const ColliderInfo& info) {
    // Mass must be positive for every collider, whatever its motion. Layers end at 31 because
    // masks have 32 bits.
    if (!IsPlace(info.placement) || !(info.mass > 0) || info.layer < 0 || info.layer > 31)
        throw std::invalid_argument("a collider has no place, mass or layer");
    auto collider = std::make_unique<Collider>();
    collider->info = info;
    collider->shape = ShapeOf(info.shape, collider->mesh);
    // The Bullet mesh has its own copy by now, so what InfoOf returns has no triangles.
    collider->info.shape.triangles.clear();
    btVector3 middle;
    collider->shape->getBoundingSphere(middle, collider->radius);
    btRigidBody::btRigidBodyConstructionInfo how(0, nullptr, collider->shape.get());
    how.m_startWorldTransform = To(info.placement);
    how.m_friction = info.friction;
    how.m_rollingFriction = how.m_spinningFriction = 0.03f;
    collider->body = std::make_unique<btRigidBody>(how);
    // Stays valid when the pointer is moved into its slot below, since the collider itself does
    // not move in memory.
    collider->body->setUserPointer(collider.get());
    // A freed slot is used again before the list grows. The serial rises with each Add, so an old
    // id differs from the new one in the same slot.
    if (world_->unused.empty()) {
        world_->unused.push_back(static_cast<std::uint32_t>(world_->colliders.size()));
        world_->colliders.emplace_back();
    }
    collider->id = {world_->unused.back(), ++world_->serial};
    world_->unused.pop_back();
    world_->Enter(*collider);
    // Copied first, because `collider` is empty once it has been moved from.
    const ColliderId id = collider->id;
    world_->colliders[id.slot] = std::move(collider);
    return id;
}

void Physics::Remove(ColliderId id) {
    Collider* collider = world_->Find(id);
    if (!collider)
        return;
    // Each joint leaves the world before the map destroys it, and all of them go before the body
    // they refer to.
    std::erase_if(world_->joints, [&](const auto& entry) {
        const btTypedConstraint& joint = *entry.second;
        const bool holds =
            &joint.getRigidBodyA() == collider->body.get() || &joint.getRigidBodyB() == collider->body.get();
        if (holds)
            world_->removeConstraint(entry.second.get());
        return holds;
    });
    world_->Leave(*collider);
    world_->colliders[id.slot] = nullptr;
    world_->unused.push_back(id.slot);
}

bool Physics::IsActive(ColliderId id) const {
    const Collider* collider = world_->Find(id);
    return collider && collider->active;
}

void Physics::SetActive(ColliderId id, bool active) {
    Collider* collider = world_->Find(id);
    if (!collider || collider->active == active)
        return;
    active ? world_->Enter(*collider) : world_->Leave(*collider);
}

const ColliderInfo* Physics::InfoOf(ColliderId id) const {
    const Collider* collider = world_->Find(id);
    return collider ? &collider->info : nullptr;
}

Placement Physics::PlacementOf(ColliderId id) const {
    const Collider* collider = world_->Find(id);
    return collider ? From(collider->body->getWorldTransform()) : Placement{};
}

void Physics::Move(ColliderId id, const Placement& place) {
    Collider* collider = world_->Find(id);
    if (!collider)
        return;
    if (!IsPlace(place))
        throw std::invalid_argument("a collider was moved to no place");
    collider->body->setWorldTransform(To(place));
    // The flag keeps an id from being listed again while it is set, however often the collider is
    // moved.
    if (!collider->moved)
        world_->moved.push_back(id);
    collider->moved = true;
}

void Physics::Become(ColliderId id, Motion motion, bool trigger, int layer) {
    Collider* collider = world_->Find(id);
    if (!collider)
        return;
    // Remembered so that a collider that was switched off stays off after the change.
    const bool active = collider->active;
    world_->Leave(*collider);
    collider->info.motion = motion;
    collider->info.trigger = trigger;
    collider->info.layer = layer;
    if (active)
        world_->Enter(*collider);
}

void Physics::SetSpeed(ColliderId id, glm::vec3 speed, glm::vec3 spin) {
    Collider* collider = world_->Find(id);
    if (!collider)
        return;
    collider->body->setLinearVelocity(To(speed));
    collider->body->setAngularVelocity(To(spin));
}

void Physics::SetDrag(ColliderId id, float speed, float spin) {
    if (Collider* collider = world_->Find(id))
        collider->body->setDamping(speed, spin);
}

// Wakes the body first, as Bullet does not move a sleeping one. The impulse takes an offset from
// the body's origin: a push at height 1.5 on a body at height 1 acts 0.5 above it and turns it,
// too.
void Physics::Push(ColliderId id, glm::vec3 at, glm::vec3 impulse) {
    Collider* collider = world_->Find(id);
    if (!collider)
        return;
    collider->body->activate();
    collider->body->applyImpulse(To(impulse), To(at) - collider->body->getWorldTransform().getOrigin());
}

// Adds the turning speed at the edge of the bounding ball: 2 metres a second and 3 radians a
// second at radius 0.5 give 3.5. What sleeps or is gone counts as 0.
float Physics::SpeedOf(ColliderId id) const {
    const Collider* collider = world_->Find(id);
    if (!collider || !collider->body->isActive())
        return 0;
    return collider->body->getLinearVelocity().length() +
           collider->body->getAngularVelocity().length() * collider->radius;
}

int Physics::Join(const Joint& joint) {
    const Collider *first = world_->Find(joint.first), *second = world_->Find(joint.second);
    if (!first || !second)
        throw std::invalid_argument("a joint lacks one of its colliders");
    auto made = std::make_unique<btGeneric6DofSpring2Constraint>(
        *first->body, *second->body, To(joint.inFirst), To(joint.inSecond), RO_XYZ);
    // SetRange reads the present angles, which are not worked out until this has run.
    made->calculateTransforms();
    for (int axis = 0; axis < 3; ++axis) {
        // Equal ends lock the axis, so the two anchors stay together and only turning is left.
        made->setLimit(axis, 0, 0);
        SetRange(*made, joint, axis);
    }
    // The `true` stops the two joined bodies from colliding with each other.
    world_->addConstraint(made.get(), true);
    world_->joints[++world_->nextJoint] = std::move(made);
    return world_->nextJoint;
}

// The limits stay, so the joint hangs loose but still bends no further than before.
void Physics::Slacken(int joint) {
    const auto found = world_->joints.find(joint);
    if (found == world_->joints.end())
        return;
    // Valid because Join puts no other type of constraint into the map.
    auto& springs = static_cast<btGeneric6DofSpring2Constraint&>(*found->second);
    for (int i = 3; i < 6; ++i)
        springs.enableSpring(i, false);
}

void Physics::Separate(int joint) {
    const auto found = world_->joints.find(joint);
    if (found == world_->joints.end())
        return;
    world_->removeConstraint(found->second.get());
    world_->joints.erase(found);
}

void Physics::Step() {
    const int parts = world_->HasFreeMotion() ? partsWhenFalling : 1;
    for (int i = 0; i < parts; ++i) {
        world_->dispatcher.isFirstPart = i == 0;
        // Four parts make 0.005 seconds each. With 0 as the last argument Bullet takes exactly the
        // time given, instead of saving it up for steps of its own length.
        world_->stepSimulation(stepSeconds / static_cast<float>(parts), 0);
    }
    std::vector<std::pair<ColliderId, ColliderId>> now = world_->FindTouches();
    std::vector<std::pair<ColliderId, ColliderId>> entered;
    // Needs both lists sorted the same way. If (1,2) touched before and now (1,2) and (1,3) do,
    // only (1,3) is new.
    std::ranges::set_difference(now, world_->touching, std::back_inserter(entered));
    // Stored even when nobody listens, so a handler set later is not told of touches that began
    // earlier.
    world_->touching = std::move(now);
    if (!onTouch)
        return;
    for (const auto& [a, b] : entered) {
        if (IsActive(a) && IsActive(b))
            onTouch(a, b);
        // Asked again, because the first call may have switched off or removed either of them.
        if (IsActive(a) && IsActive(b))
            onTouch(b, a);
    }
}

} // namespace physics
