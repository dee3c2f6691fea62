#pragma once

#include "engine/physics/LyingPlace.h"
#include "engine/physics/Slump.h"

class btTypedConstraint;

namespace animation {
class Body;
}

namespace physics {

/// Lets a person fall. Stands beside the person's animation::Body, whose eleven bone objects carry a Collider
/// and a Body each. What stands below one person never touches its own kind, except fallen limbs.
class Ragdoll : public Component {
public:
    void OnCreated() override;
    void OnPhysicsStep() override;

    /// Gives way, out of any pose and with the speed that it had: solid, awake and heavy. Comes to rest
    /// within seconds, and costs nothing then.
    void Fall();
    /// Stays where he sits and only sinks forwards: the bones are triggers again and go where the person's
    /// object goes. The animation stays off.
    void Stand();
    bool HasFallen() const { return state_ != State::Standing; }
    bool Rests() const { return state_ == State::Resting; }

    /// By its place in animation::Body::BoneNames; null when the person lacks it. Forces work once it falls.
    Body* Bone(std::size_t index) const { return bones_[index].Get(); }
    float Stretch() const; ///< the widest gap in a joint, in metres

private:
    enum class State { Standing, Falling, Resting };

    bool HasTrunk() const { return bones_[0] && bones_[3] && bones_[4] && bones_[5] && bones_[10]; }
    std::uint32_t Solid() const;
    void StepClear();
    void StepOut();
    void Shift(glm::vec3 way);
    void Loosen(std::size_t bone);
    void Join();
    void Drop(animation::Body& figure);
    void EnterWater(bool sits);
    void Float();
    void Settle();
    void Calm(float speed);
    float Fastest() const;

    // How he comes to lie
    glm::vec3 MiddleOf(std::size_t bone) const;
    bool IsOver(glm::vec3 point, float height) const; ///< a floor, or the water he floats in
    bool Sits() const;
    bool Lies() const;
    void Surface();
    void FindPlace();
    void LieDown();
    void Draw(std::size_t bone);
    void SetHeld(std::size_t bone, bool isHeld); ///< by what he touches

    static constexpr float FallsFreely = 0.5f; ///< seconds

    std::array<Ref<Body>, 11> bones_;
    std::array<std::weak_ptr<btTypedConstraint>, 11> joints_; ///< to the parent of each bone
    State state_ = State::Standing;
    Slump slump_;
    std::optional<LyingPlace> place_; ///< where he is drawn to, as his object sees it
    std::array<bool, 11> sunk_{};     ///< limbs, into the ground
    float length_ = 1;                ///< of him there: 1 is 1.8 m
    float patience_ = 0;              ///< seconds, before he goes there through what is in his way
    float searched_ = 0;              ///< when, as `lasted_` counts
    float drawn_ = 0;                 ///< seconds, since he doesn't lie
    float calm_ = 0;                  ///< seconds
    float lasted_ = 0;                ///< seconds since it was fast
    float waterline_ = 0;             ///< what is below it floats up; far down for who did not stand in water
    bool hurtled_ = false;            ///< has been fast since it gave way
};

} // namespace physics
