/*
 * Answers what a ray meets and whether a ball touches anything. Both questions first let the
 * Bullet world catch up with moved objects, then filter lumps by layer and trigger. Ray narrows
 * its way to each lump's bounding ball and tests the parts one by one; AnyTouch stops looking
 * after the first real contact.
 */
#include "engine/physics/BulletWorld.h"

namespace physics {

namespace {

// Shifts the lump's layer down to the lowest bit: a mask of 5 holds layers 0 and 2, so layer 2
// passes and layer 1 does not.
bool IsSought(const Lump& lump, Sought sought) {
    return sought.layers >> lump.layer & 1 && (sought.withTriggers || !lump.isTrigger);
}

/// Collects every hit. Each shape is asked only for the piece of the way that leads through its ball: over
/// 500 metres Bullet would be wrong by centimetres.
struct Ray : btBroadphaseRayCallback {
    // The two ends must differ, or there is no direction to normalise; Between sees to that. The
    // base class needs the inverse direction, its signs and the length for its box tests, and a
    // large number stands in for dividing by zero.
    Ray(const btVector3& start, const btVector3& end, Sought what)
        : from(start), along((end - start).normalized()), sought(what) {
        m_lambda_max = (end - start).length();
        for (int i = 0; i < 3; ++i) {
            m_rayDirectionInverse[i] = along[i] == 0 ? btScalar(BT_LARGE_FLOAT) : 1 / along[i];
            m_signs[i] = m_rayDirectionInverse[i] < 0;
        }
    }

    bool process(const btBroadphaseProxy* proxy) override {
        const Lump& lump = LumpOf(proxy);
        if (!IsSought(lump, sought))
            return true;
        const btVector3 towards = lump.rigid->getWorldTransform().getOrigin() - from;
        const float middle = towards.dot(along);
        // Half the chord through the ball, squared. With radius 1 and a centre 10 ahead and 0.6
        // aside it is 0.64, so the piece runs from 9.19 to 10.81, including 0.01 to spare at each
        // end.
        const float inside = lump.radius * lump.radius - (towards - along * middle).length2();
        if (inside <= 0)
            return true;
        const float first = std::max(0.f, middle - std::sqrt(inside) - 0.01f),
                    last = std::min(m_lambda_max, middle + std::sqrt(inside) + 0.01f);
        // A ball wholly behind the start or past the end leaves `first` not below `last`, and
        // nothing is tested. Parts and the children of a joined shape must be in the same order,
        // since one index serves both.
        for (std::size_t i = 0; i < lump.parts.size() && first < last; ++i) {
            const btTransform& where = lump.rigid->getWorldTransform();
            Test(lump, i, lump.joined ? where * lump.joined->getChildTransform(static_cast<int>(i)) : where,
                 first, last);
        }
        return true;
    }
    // Adds at most one hit for a part, its nearest. The fraction counts along the short piece
    // only, so it is turned back into a distance from the true start: 0.5 between 9.19 and 10.81
    // gives 10.
    void Test(const Lump& lump, std::size_t part, const btTransform& where, float first, float last) {
        btTransform start = btTransform::getIdentity(), end = start;
        start.setOrigin(from + along * first);
        end.setOrigin(from + along * last);
        btCollisionWorld::ClosestRayResultCallback hit(start.getOrigin(), end.getOrigin());
        btCollisionWorld::rayTestSingle(start, end, lump.rigid.get(), lump.parts[part].shape.get(), where,
                                        hit);
        if (!hit.hasHit())
            return;
        const glm::vec3 normal = physics::From(hit.m_hitNormalWorld);
        hits.push_back({lump.parts[part].collider, physics::From(hit.m_hitPointWorld),
                        hit.m_hitNormalWorld.dot(along) > 0 ? -normal : normal,
                        first + (last - first) * hit.m_closestHitFraction});
    }

    btVector3 from, along;
    Sought sought;
    std::vector<Hit> hits;
};

struct AnyTouch : btCollisionWorld::ContactResultCallback {
    explicit AnyTouch(Sought what) : sought(what) {}
    bool needsCollision(btBroadphaseProxy* proxy) const override {
        return !found && IsSought(LumpOf(proxy), sought);
    }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                             const btCollisionObjectWrapper*, int, int) override {
        // Bullet also reports points that are merely close; a distance above 0 is a gap and does
        // not count.
        found |= point.getDistance() <= 0;
        return 0;
    }
    Sought sought;
    bool found = false;
};

} // namespace

std::vector<Hit> PhysicsWorld::CastRay(glm::vec3 from, glm::vec3 direction, float length, Sought sought) {
    return Between(from, from + Normal(direction) * length, sought);
}

std::vector<Hit> PhysicsWorld::Between(glm::vec3 from, glm::vec3 to, Sought sought) {
    bullet_->CatchUp();
    const float way = glm::distance(from, to);
    // Two equal points, or any that are no numbers, find nothing instead of failing.
    if (!(way > 0 && std::isfinite(way)))
        return {};
    Ray ray(To(from), To(to), sought);
    bullet_->getBroadphase()->rayTest(To(from), To(to), ray);
    std::ranges::stable_sort(ray.hits, {}, &Hit::distance);
    // Moved by hand, as a member of a local object would otherwise be copied.
    return std::move(ray.hits);
}

bool PhysicsWorld::TouchesSphere(glm::vec3 middle, float radius, Sought sought) {
    bullet_->CatchUp();
    // A ball without size, or at no real place, touches nothing.
    if (!(radius > 0 && std::isfinite(radius + glm::dot(middle, middle))))
        return false;
    btSphereShape ball(radius);
    // The probe is never added to the world, so it cannot find itself or disturb a later step.
    btCollisionObject probe;
    probe.setCollisionShape(&ball);
    probe.setWorldTransform(btTransform(btQuaternion::getIdentity(), To(middle)));
    AnyTouch touch(sought);
    bullet_->contactTest(&probe, touch);
    return touch.found;
}

} // namespace physics
