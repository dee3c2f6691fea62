#pragma once

#include "engine/physics/Body.h"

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
    void SinkForwards();
    void Join();
    void Drop(animation::Body& figure);
    void EnterWater();
    void Float();
    void Settle();
    bool Lies() const;
    glm::vec3 WayDown() const;
    void SlideDown();
    glm::vec3 Roomiest() const;
    void TipOver();
    void PressFlat();
    void Calm(float speed);
    float Fastest() const;

    std::array<Ref<Body>, 11> bones_;
    std::array<std::weak_ptr<btTypedConstraint>, 11> joints_; ///< to the parent of each bone
    State state_ = State::Standing;
    std::array<Transform, 11> seat_; ///< how he sat when he was held fast
    glm::vec3 sat_{0};               ///< his hips, before he gave way
    float sunk_ = 1;                 ///< share of the way from there
    glm::vec3 wayDown_{0};           ///< off what he sits on
    float calm_ = 0;                 ///< seconds
    float lasted_ = 0;               ///< seconds since it was fast
    float waterline_ = 0;            ///< what is below it floats up; far down for who did not stand in water
    bool hurtled_ = false;           ///< has been fast since it gave way
    bool isPressed_ = false;         ///< doesn't lie yet
    bool sits_ = false;              ///< or did when he gave way, and can slide off it
};

} // namespace physics
