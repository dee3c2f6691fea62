#include "engine/animation/machines/Playback.h"

#include <algorithm>
#include <cmath>

namespace animation {

namespace {
constexpr float stepsOnTheSpot = 0.25f; ///< seconds without way after which feet go on by themselves
}

Playback::Playback(const Machine& machine, float headStart)
    : machine_(machine), values_(machine.parameters_.size()), headStart_(headStart) {}

void Playback::Set(std::string_view parameter, float value) {
    const auto found = std::ranges::find(machine_.parameters_, parameter, &Machine::Parameter::name);
    if (found != machine_.parameters_.end())
        values_[static_cast<std::size_t>(found - machine_.parameters_.begin())] = value;
}

float Playback::Get(std::string_view parameter) const {
    const auto found = std::ranges::find(machine_.parameters_, parameter, &Machine::Parameter::name);
    return found == machine_.parameters_.end()
               ? 0
               : values_[static_cast<std::size_t>(found - machine_.parameters_.begin())];
}

void Playback::Force(const Clip* clip, float blend) {
    forced_ = clip;
    if (clip)
        Begin(clip, blend);
}

float Playback::Share() const {
    const float share = blended_ < blend_ ? blended_ / blend_ : 1;
    return share * share * (3 - 2 * share);
}

void Playback::Advance(float seconds, float way) {
    if (beginnings_ == 0)
        Enter(state_, 0);
    Play(seconds, way);
    for (int changes = 0; changes < 4; ++changes) { // a machine that runs in a circle must not hang the game
        const Machine::Change* change = DueChange();
        if (!change)
            break;
        for (const Machine::Condition& condition : change->conditions) {
            const auto parameter = static_cast<std::size_t>(condition.parameter);
            if (condition.parameter >= 0 && machine_.parameters_[parameter].kind == Machine::Kind::Trigger)
                values_[parameter] = 0;
        }
        Enter(change->to, change->blend);
    }
    const Clip* wanted = Wanted();
    if (wanted != clip_)
        Begin(wanted, 0.2f);
}

void Playback::Play(float seconds, float way) {
    blended_ += seconds;
    ended_ = !clip_;
    if (!clip_)
        return;
    const float from = time_;
    still_ = std::abs(way) > 1e-5f ? 0 : still_ + seconds;
    if (machine_.states_[state_].follows && clip_->speed > 0 && still_ < stepsOnTheSpot)
        time_ += way / clip_->speed;
    else
        time_ += seconds * Rate();
    ended_ = time_ >= clip_->length;
    TellEvents(from, time_);
    if (clip_->loops && (ended_ || time_ < 0))
        time_ -= clip_->length * std::floor(time_ / clip_->length);
}

void Playback::TellEvents(float from, float to) {
    const float length = clip_->length;
    const auto tell = [&](float begin, float end) {
        for (const ClipEvent& event : clip_->events)
            if (event.seconds >= begin && event.seconds < end)
                happenings_.push_back({Happening::Kind::Event, &event, 0});
    };
    tell(from, to);
    if (clip_->loops && to >= length)
        tell(0, std::min(to - length, length));
}

float Playback::Rate() const {
    const Machine::State& state = machine_.states_[state_];
    if (state.rate < 0)
        return 1;
    const float value = values_[static_cast<std::size_t>(state.rate)];
    if (state.lasts)
        return value > 0 ? clip_->length / value : 1;
    const float wanted = state.base + state.step * value;
    return std::clamp(clip_->speed > 0 ? wanted / clip_->speed : wanted, 0.f, 5.f);
}

const Machine::Change* Playback::DueChange() const {
    for (const Machine::Change& change : machine_.anywhere_)
        if (change.to != state_ && change.except != static_cast<int>(state_) && Applies(change))
            return &change;
    for (const Machine::Change& change : machine_.states_[state_].changes)
        if (Applies(change))
            return &change;
    return nullptr;
}

bool Playback::Applies(const Machine::Change& change) const {
    return std::ranges::all_of(change.conditions, [&](const Machine::Condition& condition) {
        if (condition.parameter < 0)
            return ended_;
        const float value = values_[static_cast<std::size_t>(condition.parameter)];
        switch (condition.sign) {
        case '<': return value < condition.value;
        case '>': return value > condition.value;
        case '=': return value == condition.value;
        default: return value != condition.value;
        }
    });
}

void Playback::Enter(std::size_t state, float blend) {
    const int left = machine_.states_[state_].report, entered = machine_.states_[state].report;
    if (left >= 0 && beginnings_ > 0)
        happenings_.push_back({Happening::Kind::StateEnded, nullptr, left});
    if (entered >= 0)
        happenings_.push_back({Happening::Kind::StateStarted, nullptr, entered});
    state_ = state;
    if (!forced_ || beginnings_ == 0)
        Begin(Wanted(), blend);
}

void Playback::Begin(const Clip* clip, float blend) {
    clip_ = clip;
    const bool isUnderWay = clip && clip->loops && !clip->together && clip->events.empty();
    time_ = isUnderWay ? std::fmod(headStart_, clip->length) : 0;
    blend_ = blend;
    blended_ = 0;
    still_ = 0;
    ended_ = false;
    ++beginnings_;
}

/// The clip of the wanted number; variant 1 if it is missing; nothing if that is missing too.
const Clip* Playback::Wanted() const {
    if (forced_)
        return forced_;
    const Machine::State& state = machine_.states_[state_];
    const float number = state.variant < 0 ? 1 : values_[static_cast<std::size_t>(state.variant)];
    const auto found = state.clips.find(static_cast<int>(std::clamp(number, 0.f, 1e6f)));
    if (found != state.clips.end() && found->second)
        return found->second;
    const auto first = state.clips.find(1);
    return first == state.clips.end() ? nullptr : first->second;
}

} // namespace animation
