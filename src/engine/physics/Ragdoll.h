#pragma once

#include "engine/animation/figures/Skeleton.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"

class btTypedConstraint;

namespace physics {

class Collider;

/// Makes a person limp. Stands beside the person's animation::Body, whose eleven bone objects carry a
/// Collider and a Body each. What stands below one person never touches its own kind, except fallen limbs.
class Ragdoll : public Component {
public:
    using Limb = animation::Limb;

    void OnCreated() override;

    /// Gives way, out of any pose and with the speed that it had: solid, awake and heavy.
    void Fall();
    /// The bones are triggers again and go where the person's object goes. The animation stays off.
    void Stiffen();
    bool IsLimp() const { return isLimp_; }

    Body* Bone(Limb limb) const { return bones_[Index(limb)].Get(); } ///< null when the person lacks it
    bool HasTrunkAndLegs() const;
    glm::vec3 JointOf(Limb limb) const; ///< by which it hangs on the next one
    glm::vec3 MiddleOf(Limb limb) const;
    float Fastest() const; ///< metres a second, of any point of him; 0 asleep
    float Stretch() const; ///< the widest gap in a joint, in metres
    Sought Solid() const;  ///< what bears him or stops him

    /// What air and ground do to a limb.
    struct Resistance {
        float friction, drag, spinDrag;
        bool operator==(const Resistance&) const = default;
    };
    void Resist(Limb limb, const Resistance& resistance);
    void Relax(Limb limb);                  ///< nothing pulls it into a pose any more
    void SetTouching(Limb limb, bool isIt); ///< or it passes through everything
    void PassThrough(const Collider& thing);
    void PassThroughScenery(bool passes); ///< and touches only what moves
    void PassThroughHimself();            ///< or limbs that are caught in each other throw him about
    void Shift(glm::vec3 way);
    void Sleep(); ///< until something touches or pushes him

private:
    void Loosen(Body& body, float mass) const;
    void Join();

    std::array<Ref<Body>, animation::limbCount> bones_;
    std::array<std::weak_ptr<btTypedConstraint>, animation::limbCount> joints_; ///< to the parent of each
    bool isLimp_ = false, passesHimself_ = false;
};

} // namespace physics
