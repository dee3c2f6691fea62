#pragma once

#include "engine/physics/Collider.h"
#include "engine/world/Layers.h"

namespace physics {

struct Hit {
    Ref<Collider> collider;
    glm::vec3 point, normal; ///< the normal looks back to where the ray came from
    float distance;          ///< from the start of the ray
};

/// What a question asks for: layers (layers::Mask), with triggers or without.
struct Sought {
    Sought(std::uint32_t mask = layers::All, bool triggers = true) : layers(mask), withTriggers(triggers) {}
    std::uint32_t layers;
    bool withTriggers;
};

/// All colliders and bodies of the world; comes into being when it is first asked for. Steps by itself and
/// tells touches to the scene objects. Every question is answered for the places as they are now.
class PhysicsWorld : public Component {
public:
    static PhysicsWorld& Current();
    static PhysicsWorld* Existing(); ///< null when nobody has asked yet, or no more

    /// Everything on the way, nearest first. Something that the ray starts in is not hit.
    std::vector<Hit> CastRay(glm::vec3 from, glm::vec3 direction, float length, Sought sought = {});
    std::vector<Hit> Between(glm::vec3 from, glm::vec3 to, Sought sought = {});
    bool TouchesSphere(glm::vec3 middle, float radius, Sought sought = {});

    glm::vec3 Gravity() const; ///< metres a second, each second; (0, -10, 0) at first
    void SetGravity(glm::vec3 gravity);

    /// Grows with every step of any world.
    static std::uint64_t AllSteps() { return allSteps_; }

    PhysicsWorld();
    ~PhysicsWorld() override;
    void OnCreated() override;

private:
    friend class Body;
    friend class Collider;
    friend class Ragdoll;
    friend struct Lump;
    void Step();

    struct Bullet;
    std::unique_ptr<Bullet> bullet_;
    static inline std::uint64_t allSteps_ = 0;
};

} // namespace physics
