#pragma once

#include "engine/physics/Physics.h"

#include <btBulletDynamicsCommon.h>

#include <map>
#include <vector>

namespace physics {

/// What Physics hides: only files of this room include it.

inline btVector3 To(glm::vec3 v) { return {v.x, v.y, v.z}; }
inline btTransform To(const Placement& p) {
    return btTransform(btQuaternion(p.rotation.x, p.rotation.y, p.rotation.z, p.rotation.w), To(p.position));
}
inline glm::vec3 From(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Placement From(const btTransform& t) {
    const btQuaternion q = t.getRotation();
    return {From(t.getOrigin()), glm::quat(q.w(), q.x(), q.y(), q.z())};
}

struct Collider {
    ColliderInfo info;
    ColliderId id;
    std::unique_ptr<btTriangleMesh> mesh;
    std::unique_ptr<btCollisionShape> shape;
    std::unique_ptr<btRigidBody> body;
    btVector3 low, high; ///< What the search tree knows.
    float radius = 0;    ///< Of a ball around it.
    bool active = false;
    bool moved = false; ///< Since the search tree was told.
};

inline const Collider& ColliderOf(const btBroadphaseProxy* proxy) {
    return *static_cast<const Collider*>(
        static_cast<const btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
}

/// Decides by layers and families which colliders can meet.
struct Filter : btOverlapFilterCallback {
    explicit Filter(const Layers& all) : layers(all) {}
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        const ColliderInfo &first = ColliderOf(a).info, &second = ColliderOf(b).info;
        if (first.family != 0 && first.family == second.family)
            return false;
        if (first.motion == Motion::Still && second.motion == Motion::Still)
            return false;
        return layers.meets[static_cast<std::size_t>(first.layer)] >> second.layer & 1;
    }
    Layers layers;
};

/// Looks once a step at what is moved by scripts, and in every part of it at what falls.
struct Dispatcher : btCollisionDispatcher {
    using btCollisionDispatcher::btCollisionDispatcher;
    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override {
        return (isFirstPart || !a->isStaticOrKinematicObject() || !b->isStaticOrKinematicObject()) &&
               btCollisionDispatcher::needsCollision(a, b);
    }
    bool isFirstPart = true;
};

/// Must stand before the world that is built on them.
struct WorldParts {
    btDefaultCollisionConfiguration configuration;
    Dispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
};

struct Physics::World : WorldParts, btDiscreteDynamicsWorld {
    explicit World(const Layers& layers);
    ~World() override;

    Collider* Find(ColliderId id) const;
    void Enter(Collider& collider);
    void Leave(Collider& collider);
    void RefreshMoved(); ///< Before anybody searches.
    bool HasFreeMotion() const;
    std::vector<std::pair<ColliderId, ColliderId>> FindTouches(); ///< In order, each once.

    Filter filter;
    std::vector<std::unique_ptr<Collider>> colliders;
    std::vector<std::uint32_t> unused;
    std::uint32_t serial = 0;
    std::vector<ColliderId> moved;
    std::map<int, std::unique_ptr<btTypedConstraint>> joints;
    int nextJoint = 0;
    std::vector<std::pair<ColliderId, ColliderId>> touching;

private:
    void Refresh(Collider& collider);
    void updateAabbs() override;
};

} // namespace physics
