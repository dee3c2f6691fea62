#pragma once

#include "gameplay/actors/falls/Buoyancy.h"
#include "gameplay/actors/falls/Hole.h"
#include "gameplay/actors/falls/Pull.h"
#include "gameplay/actors/falls/Ride.h"
#include "gameplay/actors/falls/Slump.h"
#include "gameplay/actors/falls/SunkenLimbs.h"

namespace animation {
class Body;
}

/// Lets somebody who was felled fall as people do, and come to lie. Stands beside his physics::Ragdoll.
///
/// | phase | begins when | ends when | longest |
/// | --- | --- | --- | --- |
/// | Topples | he gives way, clear of what held him | he is fast, or lies | 1.2 s |
/// | Tumbles | he falls, rolls or slides | he is slow | 4.5 s, and as long as he is in the air |
/// | IsDrawn | he sits, kneels, leans or hangs | he lies | 2.5 s after he was fast; at least 1.5 s |
/// | Floats | he falls into deep water, or was felled there | never: he rocks on | |
/// | Rests | he has come to rest | something wakes him, and he tumbles | |
///
/// Whoever changes a number in this folder looks at the last pictures of the levels, `bench/life films`, and
/// at whom `bench/life seats` names.
class Faller : public Component {
public:
    enum class Phase { Stands, Slumps, Topples, Tumbles, IsDrawn, Floats, Rests };

    void OnCreated() override;
    void OnPhysicsStep() override;

    void Fall();
    /// Who falls down a hole in the ground, as below a cover, is gone for good.
    void FallInto(glm::vec3 hole);
    /// Stays where he sits and only sinks forwards. From now on he goes where his object goes.
    void StaySeated();
    Phase Now() const { return phase_; }
    bool Rests() const { return phase_ == Phase::Rests; }

private:
    Phase Float();
    Phase Topple();
    Phase Tumble();
    Phase StayDrawn();
    Phase BeDrawn();
    Phase Settle();

    Posture Pose() const { return {*doll_, water_.Line()}; }
    bool WantsPlace();
    void Brake() const;
    void Lift();
    void Pin();
    bool IsAtRest() const;
    bool HasLanded() const;
    void Drop(animation::Body& figure) const;
    void Vanish() const;
    void Slow(bool isDrawn);
    void Count();

    Ref<physics::Ragdoll> doll_;
    Phase phase_ = Phase::Stands;
    float speed_ = 0;   ///< of his fastest point, in metres a second
    float toppled_ = 0; ///< seconds on his feet
    float tumbled_ = 0; ///< seconds since he was fast
    float calm_ = 0;    ///< seconds of them that he was slow
    float lain_ = 0;    ///< seconds that he lies at full length
    bool isPinned_ = false;
    Slump slump_;
    Ride ride_;
    Hole hole_;
    Buoyancy water_;
    SunkenLimbs sunk_;
    Pull pull_;
};
