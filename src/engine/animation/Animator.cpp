#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

namespace animation {

Animator::Animator(const Machine& machine, float headStart)
    : machine_(&machine), values_(machine.parameters_.size()), headStart_(headStart) {
    now_ = Begin(ClipOf(machine.states_[0]));
}

Animator::Playing Animator::Begin(const Clip* clip) const {
    return {clip, clip && clip->loops ? std::fmod(headStart_, clip->length) : 0, {}};
}

void Animator::Set(std::string_view parameter, float value) {
    const auto& all = machine_->parameters_;
    const auto found = std::ranges::find(all, parameter, &Machine::Parameter::name);
    if (found != all.end())
        values_[static_cast<std::size_t>(found - all.begin())] = value;
}

void Animator::Choose(std::string_view clip) {
    for (const Machine::State& state : machine_->states_) {
        const auto found = std::ranges::find_if(
            state.clips, [&](const Clip* variant) { return variant && variant->name == clip; });
        if (found == state.clips.end() || state.variant < 0)
            continue;
        values_[static_cast<std::size_t>(state.variant)] =
            static_cast<float>(found - state.clips.begin() + 1);
    }
}

const HeldThing& Animator::Held() const {
    static const HeldThing nothing;
    return now_.clip ? now_.clip->held : nothing;
}

/// The wanted variant; the first one if it is missing; nothing if that is missing too.
const Clip* Animator::ClipOf(const Machine::State& state) const {
    const float wanted = state.variant < 0 ? 1 : values_[static_cast<std::size_t>(state.variant)];
    const std::size_t index = wanted >= 1 ? static_cast<std::size_t>(wanted) - 1 : 0;
    const Clip* clip = index < state.clips.size() ? state.clips[index] : nullptr;
    return clip || state.clips.empty() ? clip : state.clips[0];
}

float Animator::Rate() const {
    const int pace = machine_->states_[state_].pace;
    if (pace < 0 || !now_.clip || now_.clip->speed <= 0)
        return 1;
    return std::clamp(values_[static_cast<std::size_t>(pace)] / now_.clip->speed, 0.f, 3.f);
}

float Animator::Speed() const { return now_.clip ? now_.clip->speed * Rate() : 0; }

void Animator::Advance(float seconds) {
    Play(seconds);
    for (int changes = 0; changes < 4; ++changes) { // A machine that runs in a circle must not hang the game.
        const auto isDue = [&](const Machine::Change& change) { return Applies(change); };
        const auto &anywhere = machine_->anywhere_, &here = machine_->states_[state_].changes;
        auto due = std::ranges::find_if(
            anywhere, [&](const auto& change) { return change.to != state_ && Applies(change); });
        if (due == anywhere.end()) {
            due = std::ranges::find_if(here, isDue);
            if (due == here.end())
                break;
        }
        Enter(*due);
    }
}

void Animator::Play(float seconds) {
    blended_ += seconds;
    if (before_.clip)
        before_.time += seconds;
    ended_ = !now_.clip;
    if (!now_.clip)
        return;
    const Clip& clip = *now_.clip;
    const float from = now_.time, to = from + seconds * Rate();
    now_.time = to;
    ended_ = to >= clip.length;
    if (onEvent) {
        for (const ClipEvent& event : clip.events) {
            if ((event.seconds >= from && event.seconds < to) ||
                (clip.loops && event.seconds + clip.length < to))
                onEvent(event);
        }
    }
    if (clip.loops && ended_)
        now_.time = std::fmod(to, clip.length);
    // Another variant may be wanted by now.
    if (const Clip* wanted = ClipOf(machine_->states_[state_]); wanted != now_.clip && clip.loops) {
        Enter({state_, {}, 0.3f});
    }
}

bool Animator::Applies(const Machine::Change& change) const {
    return std::ranges::all_of(change.conditions, [&](const Machine::Condition& condition) {
        if (condition.parameter < 0)
            return ended_;
        const float value = values_[static_cast<std::size_t>(condition.parameter)];
        switch (condition.sign) {
        case '<':
            return value < condition.value;
        case '>':
            return value > condition.value;
        case '=':
            return value == condition.value;
        default:
            return value != condition.value;
        }
    });
}

void Animator::Enter(const Machine::Change& change) {
    for (const Machine::Condition& condition : change.conditions) {
        if (condition.parameter < 0)
            continue;
        const auto parameter = static_cast<std::size_t>(condition.parameter);
        if (machine_->parameters_[parameter].kind == Machine::Kind::Trigger)
            values_[parameter] = 0;
    }
    // In the middle of a blend, what is seen now is held; otherwise the old clip plays on while it fades.
    if (blended_ < blend_)
        before_ = {nullptr, 0, CurrentPose()};
    else
        before_ = now_;
    const std::size_t left = state_;
    state_ = change.to;
    const Clip* clip = ClipOf(machine_->states_[state_]);
    now_ = Begin(clip);
    if (!clip)
        now_.held = before_.Shown();
    blend_ = change.blend;
    blended_ = 0;
    ended_ = false;
    if (onChange && left != state_)
        onChange(machine_->states_[left].name, machine_->states_[state_].name);
}

Pose Animator::CurrentPose() const {
    const Pose pose = now_.Shown();
    if (blended_ >= blend_)
        return pose;
    const float share = blended_ / blend_;
    return Mix(before_.Shown(), pose, share * share * (3 - 2 * share));
}

} // namespace animation
