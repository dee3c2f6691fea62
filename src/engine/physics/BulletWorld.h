#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/world/World.h"

#include <btBulletDynamicsCommon.h>

namespace physics {

/// What PhysicsWorld hides: only files of this room include it.

inline btVector3 To(glm::vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion To(glm::quat q) { return {q.x, q.y, q.z, q.w}; }
inline glm::vec3 From(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline glm::quat From(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }
/// Without its scale.
inline btTransform RigidOf(const Transform& place) {
    return btTransform(To(place.rotation), To(place.position));
}

/// A box along the axes of the world.
struct Bounds {
    btVector3 low, high;

    Bounds Wider(float metres) const {
        const btVector3 more(metres, metres, metres);
        return {low - more, high + more};
    }
    bool Holds(const Bounds& inner) const { return IsBelow(low, inner.low) && IsBelow(inner.high, high); }
    bool Meets(const Bounds& other) const { return IsBelow(low, other.high) && IsBelow(other.low, high); }

private:
    static bool IsBelow(const btVector3& a, const btVector3& b) {
        return a.x() <= b.x() && a.y() <= b.y() && a.z() <= b.z();
    }
};

/// One body of Bullet: a collider by itself, or all solid ones that forces move together.
struct Lump {
    struct Part {
        Ref<Collider> collider;
        std::unique_ptr<btCollisionShape> shape;
    };

    Collider& First() const { return *parts.front().collider; }
    const Part& PartOf(int child) const { return parts[joined ? static_cast<std::size_t>(child) : 0]; }
    /// Its middle, where the scene has it.
    btTransform Wanted() const { return RigidOf(anchor->place.World()) * inAnchor; }
    bool IsPlace(const btTransform& where) const; ///< reports one that is not made of numbers
    /// Null when no collider has a proper size.
    btCollisionShape* MakeShape(const std::vector<Collider*>& colliders);
    void ApplySettings(btVector3 worldGravity); ///< mass, drag, freedom and gravity of its body
    void FindBounds();                          ///< after `rigid` has moved

    std::size_t index = 0;   ///< in the list of all
    Ref<SceneObject> anchor; ///< goes where this one goes
    Ref<Body> body;
    std::vector<Part> parts;
    std::unique_ptr<btCompoundShape> joined; ///< of several parts
    std::unique_ptr<btRigidBody> rigid;      ///< null while it has no size
    btTransform inAnchor;                    ///< its middle, as the anchor sees it
    glm::vec3 scale{1};
    std::uint32_t seen = 0; ///< changes of its first collider's place
    int layer = 0;
    std::uint32_t family = 0;
    bool falls = false; ///< moved by forces
    bool isTrigger = false;
    bool noticesScenery = true;
    bool passesScenery = false; ///< though it falls
    Bounds bounds;
    Bounds known;     ///< what the search tree knows: wider, once it has moved
    float radius = 0; ///< of a ball around it
};

inline Lump& LumpOf(const btCollisionObject* object) { return *static_cast<Lump*>(object->getUserPointer()); }
inline Lump& LumpOf(const btBroadphaseProxy* proxy) {
    return LumpOf(static_cast<const btCollisionObject*>(proxy->m_clientObject));
}

/// Decides by layers and families which lumps can meet.
struct Filter : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override;
};

/// Looks once a step at what scripts move, and in every part of it at what falls. Shapes are compared only
/// where their bounds meet: most pairs that the search tree finds are merely near each other.
struct Dispatcher : btCollisionDispatcher {
    explicit Dispatcher(btCollisionConfiguration* configuration);
    bool isFirstPart = true;
};

/// Must stand before the world that is built on them.
struct WorldParts {
    btDefaultCollisionConfiguration configuration;
    Dispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    Filter filter;
};

/// A floor that is a mere sheet pushes upwards what has sunk into it. Bullet asks this of each new touch.
bool BearOnSheets(btManifoldPoint& touch, const btCollisionObjectWrapper* first, int, int,
                  const btCollisionObjectWrapper* second, int, int);

/// Two colliders that touch, the older one first.
struct Touching {
    std::array<std::uint64_t, 2> numbers; ///< of the colliders
    bool solid;
    std::array<Ref<Collider>, 2> sides;
    glm::vec3 point;

    auto Key() const { return std::tuple(numbers, solid); }
};

struct PhysicsWorld::Bullet : WorldParts, btDiscreteDynamicsWorld {
    Bullet();
    ~Bullet() override;

    void Want(Collider& collider); ///< to be built anew before anybody asks or steps
    void WantBelow(SceneObject& object);
    void Remove(Collider& collider); ///< at once
    void CatchUp();                  ///< with everything that was changed since the last time
    Lump* Falling(const Body& body); ///< null when forces do not move it

    /// Moves everything on by one physics step and answers which touches are new.
    std::vector<Touching> Step();

    std::vector<std::unique_ptr<Lump>> lumps;
    /// A joint ends with either of its lumps. Linked lumps never touch each other.
    std::vector<std::shared_ptr<btTypedConstraint>> joints;
    std::vector<Touching> touching; ///< in order
    std::uint64_t lastNumber = 0;   ///< of a collider
    std::uint32_t lastFamily = 0;

private:
    void BuildWanted();
    void Build(SceneObject& anchor, Body* body, const std::vector<Collider*>& colliders, bool falls);
    void Enter(Lump& lump, btCollisionShape& shape);
    void PutIn(Lump& lump);
    void TakeOut(Lump& lump);
    void Remove(Lump& lump);
    void RemoveJointsOf(const Lump& lump);
    void WakeWhatTouches(const Collider& collider);

    void FollowMoved();
    void Follow(Lump& lump);
    void Refresh(Lump& lump);
    void WriteBack();
    std::vector<Touching> FindTouches() const;
    void updateAabbs() override;
    void saveKinematicState(btScalar seconds) override;

    std::vector<Ref<Collider>> wanted_;
    std::uint64_t seen_ = 0; ///< of Place::AllChanges
};

} // namespace physics
