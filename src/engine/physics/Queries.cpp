/*
 * Answers two questions about the physics world: what a ray meets on its way, and whether a ball
 * has room somewhere. Each query calls RefreshMoved first, then runs a Bullet test with a callback
 * that sifts the candidates by their layer bits and gathers the answer.
 */
#include "engine/physics/BulletWorld.h"

#include <algorithm>

namespace physics {

namespace {

/// Collects every hit. Colliders whose ball the ray misses are left out before their shape is asked.
struct Ray : btCollisionWorld::RayResultCallback {
    Ray(glm::vec3 start, glm::vec3 end, std::uint32_t layers)
        : from(To(start)), way(To(end) - from), mask(layers) {
        // A ray without length gets a zero direction instead of a division by zero, and is then
        // tested as the point where it starts.
        length = way.length();
        along = way / std::max(length, 1e-6f);
    }

    bool needsCollision(btBroadphaseProxy* proxy) const override {
        const Collider& collider = ColliderOf(proxy);
        if (!(mask >> collider.info.layer & 1))
            return false;
        if (collider.info.shape.kind == Shape::Kind::Mesh)
            return true;
        // The centre is held against the nearest point of the stretch, not of the endless line.
        // For a ray from 0 to 10 on x and a ball of radius 1 at (12, 1, 0), 12 is clamped to 10,
        // which leaves (2, 1, 0): 5 is more than 1, so it is missed.
        const btVector3 towards = collider.body->getWorldTransform().getOrigin() - from;
        const float nearest = std::clamp(towards.dot(along), 0.f, length);
        return (towards - along * nearest).length2() <= collider.radius * collider.radius;
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool worldNormal) override {
        const auto* object = result.m_collisionObject;
        const btVector3 normal = worldNormal
                                     ? result.m_hitNormalLocal
                                     : object->getWorldTransform().getBasis() * result.m_hitNormalLocal;
        const float share = result.m_hitFraction;
        hits.push_back({static_cast<const Collider*>(object->getUserPointer())->id,
                        physics::From(from + way * share), physics::From(normal), share * length});
        return 1; // Anything less would cut the ray short.
    }

    btVector3 from, way, along;
    float length;
    std::uint32_t mask;
    std::vector<Hit> hits;
};

struct AnyTouch : btCollisionWorld::ContactResultCallback {
    explicit AnyTouch(std::uint32_t layers) : mask(layers) {}
    bool needsCollision(btBroadphaseProxy* proxy) const override {
        return !found && mask >> ColliderOf(proxy).info.layer & 1;
    }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                             const btCollisionObjectWrapper*, int, int) override {
        // Bullet also reports points that are merely near, at a distance above zero; these leave
        // the place free.
        found |= point.getDistance() <= 0;
        return 0;
    }
    std::uint32_t mask;
    bool found = false;
};

} // namespace

std::vector<Hit> Physics::CastRay(glm::vec3 from, glm::vec3 to, std::uint32_t mask) const {
    world_->RefreshMoved();
    Ray ray(from, to, mask);
    world_->rayTest(ray.from, ray.from + ray.way, ray);
    // Nearest first; hits at one distance keep the order in which Bullet gave them.
    std::ranges::stable_sort(ray.hits, {}, &Hit::distance);
    return std::move(ray.hits);
}

bool Physics::IsFree(glm::vec3 middle, float radius, std::uint32_t mask) const {
    world_->RefreshMoved();
    btSphereShape ball(radius);
    btCollisionObject probe;
    probe.setCollisionShape(&ball);
    probe.getWorldTransform().setIdentity();
    probe.getWorldTransform().setOrigin(To(middle));
    AnyTouch touch(mask);
    world_->contactTest(&probe, touch);
    return !touch.found;
}

} // namespace physics
