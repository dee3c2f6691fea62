#pragma once

#include "engine/animation/Machine.h"

#include <functional>

namespace animation {

/// One person in its machine.
class Animator {
public:
    /// `headStart`, in seconds, keeps people who do the same from doing it at the same moment.
    explicit Animator(const Machine& machine, float headStart = 0);

    /// Numbers, flags (0 or 1) and triggers (1, until a change uses it up). Names that the machine does not
    /// know are ignored.
    void Set(std::string_view parameter, float value);
    /// Sets the number that picks this clip, wherever a state has it among its variants. Unknown ones are
    /// ignored.
    void Choose(std::string_view clip);
    void Advance(float seconds);

    Pose CurrentPose() const;
    const std::string& StateName() const { return machine_->states_[state_].name; }
    const HeldThing& Held() const; ///< While this clip plays.
    float Speed() const;           ///< Metres a second that the feet make now.

    std::function<void(const ClipEvent&)> onEvent;
    std::function<void(const std::string& left, const std::string& entered)> onChange;

private:
    struct Playing {
        const Clip* clip = nullptr; ///< Null holds the pose.
        float time = 0;
        Pose held;
        Pose Shown() const { return clip ? clip->PoseAt(time) : held; }
    };

    void Play(float seconds);
    bool Applies(const Machine::Change& change) const;
    void Enter(const Machine::Change& change);
    Playing Begin(const Clip* clip) const;
    const Clip* ClipOf(const Machine::State& state) const;
    float Rate() const;

    const Machine* machine_;
    std::vector<float> values_;
    float headStart_;
    std::size_t state_ = 0;
    Playing now_, before_;
    float blend_ = 0, blended_ = 0; ///< Seconds.
    bool ended_ = false;
};

} // namespace animation
