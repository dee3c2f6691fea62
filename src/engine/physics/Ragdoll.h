#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/physics/Physics.h"

namespace physics {

using animation::BonePlacements;
using animation::Limb;
using animation::limbCount;
using animation::Pose;
using animation::Skeleton;

/// The body of one person: eleven colliders that follow the animation until it falls.
class Ragdoll {
public:
    struct Setup {
        int family;       ///< One for each person.
        int living, dead; ///< Layers.
        float size = 1;   ///< 1 is a height of 1.8 m.
    };

    Ragdoll(Physics& physics, const Skeleton& skeleton, const Setup& kind);
    ~Ragdoll();
    Ragdoll(const Ragdoll&) = delete;
    Ragdoll& operator=(const Ragdoll&) = delete;

    /// Stands where the animation wants it. `seconds` have passed since the last call.
    void Follow(const Placement& where, const Pose& pose, float seconds);
    /// Gives way, out of any pose, and keeps the speed that it had.
    void Fall();
    /// A hit. Newton seconds: a rifle bullet looks right with 25 to 60.
    void Push(Limb limb, glm::vec3 at, glm::vec3 impulse);
    /// After each physics step, while it falls. Calms it down; who lies still is frozen and costs nothing.
    void Settle();

    bool HasFallen() const { return state_ != State::Standing; }
    bool Rests() const { return state_ == State::Resting; }
    /// As it lies, seen from the place where it last stood.
    Pose LyingPose() const;

    float Stretch() const; ///< The widest gap in a joint, in metres.
    float Lowest() const;  ///< Height of its lowest point.

    ColliderId ColliderOf(Limb limb) const { return colliders_[Index(limb)]; }

private:
    enum class State { Standing, Falling, Resting };
    BonePlacements Bones() const; ///< In the world.
    float Fastest() const;

    Physics& physics_;
    const Skeleton& skeleton_;
    Setup kind_;
    std::array<ColliderId, limbCount> colliders_;
    std::array<Placement, limbCount> now_, before_;
    std::vector<int> joints_;
    Placement where_;
    float seconds_ = 0;
    float calm_ = 0;       ///< Seconds.
    bool hurtled_ = false; ///< Has been fast since it gave way.
    State state_ = State::Standing;
};

} // namespace physics
