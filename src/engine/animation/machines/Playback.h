#pragma once

#include "engine/animation/machines/Machine.h"

#include <utility>

namespace animation {

/// One run through a machine: what plays now, and how far it has got.
class Playback {
public:
    /// `headStart`, in seconds, keeps those who do the same from doing it at the same moment.
    explicit Playback(const Machine& machine, float headStart = 0);

    /// Numbers, flags (0 or 1) and triggers (1, until a change uses it up). Unknown ones are ignored.
    void Set(std::string_view parameter, float value);
    float Get(std::string_view parameter) const;
    /// Plays this clip whatever the states say, from its beginning, until it is null.
    void Force(const Clip* clip, float blend);
    /// `way` is what the object has gone meanwhile, in metres; below 0 backwards.
    void Advance(float seconds, float way);

    const Clip* GetClip() const { return clip_; } ///< null holds the pose
    float Time() const { return time_; }          ///< seconds of the clip
    /// How much of the clip is seen; the rest is what was seen when it began.
    float Share() const;
    std::uint32_t Beginnings() const { return beginnings_; } ///< grows whenever another clip begins
    const Machine& GetMachine() const { return machine_; }
    const std::string& StateName() const { return machine_.states_[state_].name; }

    /// What has happened since the last call, in its order.
    struct Happening {
        enum class Kind { Event, StateEnded, StateStarted } kind;
        const ClipEvent* event; ///< of an Event
        int report;             ///< of a state
    };
    std::vector<Happening> TakeHappenings() { return std::exchange(happenings_, {}); }

private:
    void Play(float seconds, float way);
    void TellEvents(float from, float to);
    const Machine::Change* DueChange() const;
    bool Applies(const Machine::Change& change) const;
    void Enter(std::size_t state, float blend);
    void Begin(const Clip* clip, float blend);
    const Clip* Wanted() const;
    float Rate() const;

    const Machine& machine_;
    std::vector<float> values_;
    float headStart_;
    std::size_t state_ = 0;
    const Clip* clip_ = nullptr;
    const Clip* forced_ = nullptr;
    float time_ = 0;
    float blend_ = 0, blended_ = 0; ///< seconds
    float still_ = 0;               ///< seconds since the object last moved
    bool ended_ = false;
    std::uint32_t beginnings_ = 0;
    std::vector<Happening> happenings_;
};

} // namespace animation
