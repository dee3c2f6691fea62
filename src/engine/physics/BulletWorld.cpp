#include "engine/physics/BulletWorld.h"

#include <algorithm>

namespace physics {

namespace {

/// How far a moving collider may go before the search tree hears of it: telling it is what costs.
constexpr float searchSlack = 0.2f;

} // namespace

Physics::World::World(const Layers& layers)
    : btDiscreteDynamicsWorld(&dispatcher, &broadphase, &solver, &configuration), filter(layers) {
    getPairCache()->setOverlapFilterCallback(&filter);
    setGravity({0, -10, 0});
    getSolverInfo().m_numIterations = 15;
}
Physics::World::~World() {
    for (const auto& [number, joint] : joints)
        removeConstraint(joint.get());
    for (const auto& collider : colliders) {
        if (collider)
            Leave(*collider);
    }
}

Collider* Physics::World::Find(ColliderId id) const {
    return id.slot < colliders.size() && colliders[id.slot] && colliders[id.slot]->id == id
               ? colliders[id.slot].get()
               : nullptr;
}

void Physics::World::Enter(Collider& collider) {
    btRigidBody& body = *collider.body;
    const ColliderInfo& info = collider.info;
    int flags = info.trigger ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0;
    if (info.motion == Motion::Still)
        flags |= btCollisionObject::CF_STATIC_OBJECT;
    if (info.motion == Motion::Moved)
        flags |= btCollisionObject::CF_KINEMATIC_OBJECT;
    btVector3 inertia(0, 0, 0);
    if (info.motion == Motion::Free) {
        collider.shape->calculateLocalInertia(info.mass, inertia);
        // Thin limbs tremble in their joints unless they turn a little heavier than they are.
        const float most = std::max({inertia.x(), inertia.y(), inertia.z()});
        inertia.setMax(btVector3(most, most, most) * 0.6f);
    }
    body.setMassProps(info.motion == Motion::Free ? info.mass : 0, inertia);
    body.updateInertiaTensor();
    body.setCollisionFlags(flags);
    body.setLinearVelocity({0, 0, 0});
    body.setAngularVelocity({0, 0, 0});
    body.setInterpolationWorldTransform(body.getWorldTransform());
    body.forceActivationState(info.motion == Motion::Moved ? DISABLE_DEACTIVATION : ACTIVE_TAG);
    body.setDeactivationTime(0);
    addRigidBody(&body, 1, 1);
    if (info.motion != Motion::Free)
        body.setGravity({0, 0, 0});
    collider.shape->getAabb(body.getWorldTransform(), collider.low, collider.high);
    collider.active = true;
}

void Physics::World::Leave(Collider& collider) {
    if (collider.active)
        removeRigidBody(collider.body.get());
    collider.active = false;
}

/// Tells the search tree of a collider that has left the room it had there.
void Physics::World::Refresh(Collider& collider) {
    btVector3 low, high;
    collider.shape->getAabb(collider.body->getWorldTransform(), low, high);
    const btVector3 room = low - collider.low, rest = collider.high - high;
    if (std::min({room.x(), room.y(), room.z(), rest.x(), rest.y(), rest.z()}) >= 0)
        return;
    const btVector3 slack(searchSlack, searchSlack, searchSlack);
    collider.low = low - slack;
    collider.high = high + slack;
    getBroadphase()->setAabb(collider.body->getBroadphaseProxy(), collider.low, collider.high,
                             getDispatcher());
}

void Physics::World::RefreshMoved() {
    for (const ColliderId id : moved) {
        Collider* collider = Find(id);
        if (!collider)
            continue;
        collider->moved = false;
        if (collider->active)
            Refresh(*collider);
    }
    moved.clear();
}

bool Physics::World::HasFreeMotion() const {
    for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
        if (!m_nonStaticRigidBodies[i]->isKinematicObject() && m_nonStaticRigidBodies[i]->isActive())
            return true;
    }
    return false;
}

void Physics::World::updateAabbs() {
    RefreshMoved();
    for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
        btRigidBody* body = m_nonStaticRigidBodies[i];
        if (body->isActive() && !body->isKinematicObject())
            Refresh(*static_cast<Collider*>(body->getUserPointer()));
    }
}

/// A touch begins at no distance and ends at two centimetres: what rolls or rests would begin it again and
/// again.
std::vector<std::pair<ColliderId, ColliderId>> Physics::World::FindTouches() {
    std::vector<std::pair<ColliderId, ColliderId>> now;
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& touch = *dispatcher.getManifoldByIndexInternal(i);
        if (touch.getNumContacts() == 0)
            continue;
        const ColliderId a = static_cast<const Collider*>(touch.getBody0()->getUserPointer())->id;
        const ColliderId b = static_cast<const Collider*>(touch.getBody1()->getUserPointer())->id;
        const std::pair<ColliderId, ColliderId> pair = std::minmax(a, b);
        bool touches = std::ranges::binary_search(touching, pair);
        for (int point = 0; point < touch.getNumContacts(); ++point)
            touches |= touch.getContactPoint(point).getDistance() <= 0;
        if (touches)
            now.push_back(pair);
    }
    std::ranges::sort(now);
    now.erase(std::unique(now.begin(), now.end()), now.end());
    return now;
}

} // namespace physics
