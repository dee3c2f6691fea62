/*
 * Runs a clip-playing state machine once a frame and spreads its result. SetMachine must come
 * first, from OnCreated when a machine is named, because without a playback the other calls do
 * nothing or answer with empty values. OnAnimate then works in a fixed order: advance the playback
 * by scaled game time, let the Body take its pose, move the named children, and last pass on
 * events and state changes. Both the Body and the children notice a new clip by comparing the
 * playback's count of beginnings with the one they saw last.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/Body.h"
#include "engine/animation/machines/Library.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/models/text/TextFile.h"
#include "engine/world/World.h"

#include <cmath>

namespace animation {

FIELDS(Animator, machine, clip, speed, start)

void Animator::OnCreated() {
    if (!machine.empty())
        SetMachine(std::string(machine));
}

void Animator::SetMachine(const std::string& name) {
    // Who stands somewhere else is at another point of the same clip.
    const glm::vec3 place = GetPlace().Position();
    // Someone at x 10, z 5 and height 0 gets 21.3 + 6.85 = 28.15 seconds. The absolute value keeps
    // negative coordinates from giving a negative time, and fmod keeps the result below 60.
    const float headStart = std::abs(place.x * 2.13f + place.z * 1.37f + place.y * 0.71f);
    playback_.emplace(Library::Packed().GetMachine(name), std::fmod(headStart, 60.f));
    machine = name;
    last_ = place;
    // The children are collected anew, and AddPart takes the place where each one is now as its
    // rest.
    parts_.clear();
    for (const auto& [name, each] : playback_->GetMachine().GetClips().All())
        for (const PartKeys& keys : each.parts)
            AddPart(keys.part);
    for (const std::string& setting : start) {
        // Without '=' the sign lands at the end of the text, so the whole text is the name and the
        // value is 1. 'StateID=8' has its sign at 7 and sets StateID to 8.
        const std::size_t sign = std::min(setting.find('='), setting.size());
        const std::optional<float> value =
            sign == setting.size() ? 1 : ReadNumber<float>(setting.substr(sign + 1));
        if (!value)
            throw std::invalid_argument("start: expected a setting as 'StateID=8', found '" + setting + "'");
        Set(setting.substr(0, sign), *value);
    }
}

void Animator::AddPart(const std::string& name) {
    // Several clips may move the same child; the first entry stands. A missing child is stored
    // too, with a null object, so its warning comes once for each SetMachine and MoveParts skips
    // it.
    if (parts_.contains(name))
        return;
    SceneObject* object = Object().Child(name);
    if (!object)
        Log::Warning(Describe() + ": clips of '" + machine + "' move a child '" + name +
                     "' that is not here");
    const Transform rest = object ? object->place.Local() : Transform{};
    parts_[name] = {object, rest, rest};
}

// Removal has to name the same pair of object and method. The playback stays as it is while
// disabled and goes on from there.
void Animator::OnEnabled() { GetWorld().animate.Add({this, &Animator::OnAnimate}); }

void Animator::OnDisabled() { GetWorld().animate.Remove({this, &Animator::OnAnimate}); }

// Without a machine the value is dropped and not kept for a later one.
void Animator::Set(std::string_view parameter, float value) {
    if (playback_)
        playback_->Set(parameter, value);
}

float Animator::Get(std::string_view parameter) const { return playback_ ? playback_->Get(parameter) : 0; }

const std::string& Animator::StateName() const {
    static const std::string none;
    return playback_ ? playback_->StateName() : none;
}

std::vector<int> Animator::ReportingStates() const {
    return playback_ ? playback_->GetMachine().Reports() : std::vector<int>{};
}

void Animator::Listen(int state, IAnimListener* listener) { listeners_[state] = listener; }

// Registers for the states of the present machine, so a call before SetMachine registers nothing.
void Animator::Listen(IAnimListener* listener) {
    for (const int state : ReportingStates())
        Listen(state, listener);
}

void Animator::OnAnimate() {
    if (!playback_)
        return;
    // Remembering the last wish makes Force run only when `clip` changes; otherwise a forced clip
    // would be started again in each frame.
    if (forced_ != clip) {
        forced_ = clip;
        playback_->Force(playback_->GetMachine().GetClips().Find(clip), 0.2f);
    }
    // A negative speed counts as 0. While held, WayGone is not called and `last_` keeps its old
    // place.
    const float seconds = GetWorld().clock.delta * std::max(0.f, speed);
    playback_->Advance(seconds, seconds > 0 ? WayGone(seconds) : 0);
    if (!body_)
        body_ = Object().Get<Body>();
    if (Body* body = body_.Get())
        body->Follow(*playback_, seconds);
    if (!parts_.empty())
        MoveParts();
    // Asked again for each happening, since whoever hears one may switch this object off.
    for (const Playback::Happening& happening : playback_->TakeHappenings())
        if (IsActive())
            Tell(happening);
}

/// Metres straight ahead since the last frame, as a person of its size sees them; sidesteps count as well.
float Animator::WayGone(float seconds) {
    constexpr float fastest = 40; ///< metres a second: beyond, it was put there and did not walk
    const Transform& place = GetPlace().World();
    // `last_` moves on even when the way is then rejected, so a jump is left out once and does not
    // count again in the next frame.
    const glm::vec3 way = place.position - std::exchange(last_, place.position);
    const float length = std::hypot(way.x, way.z);
    if (length > fastest * seconds + 0.01f)
        return 0;
    const float ahead = glm::dot(way, place.Forward());
    // Backwards means more than about 120 degrees away from straight ahead; a pure sidestep has
    // `ahead` 0 and counts as forwards with its full length. Dividing by the scale makes 1 metre
    // count as 0.5 for somebody twice as large, and the lower bound prevents a division by zero.
    return std::copysign(length, ahead < -0.5f * length ? -1.f : 1.f) / std::max(0.01f, place.scale.z);
}

void Animator::MoveParts() {
    const Clip* playing = playback_->GetClip();
    const bool begins = std::exchange(seen_, playback_->Beginnings()) != playback_->Beginnings();
    const float share = playback_->Share();
    for (auto& [name, part] : parts_) {
        SceneObject* object = part.object.Get();
        if (!object || !playing)
            continue;
        // Taken from where the child is now, so a clip that starts in the middle of a blend does
        // not make it jump.
        if (begins)
            part.from = object->place.Local();
        // Keys are added to the rest, not to the last frame, so nothing piles up. A child that
        // this clip does not name returns to its rest.
        Transform to = part.rest;
        for (const PartKeys& keys : playing->parts) {
            if (keys.part != name)
                continue;
            const glm::vec4 value = ValueAt(keys.keys, playback_->Time() / playing->length, playing->loops);
            switch (keys.kind) {
            case PartKeys::Kind::Place: to.position += glm::vec3(value); break;
            case PartKeys::Kind::Angles: to.rotation = to.rotation * Transform::FromAngles(value); break;
            case PartKeys::Kind::Scale: to.scale *= glm::vec3(value); break;
            // Switches at once and takes no part in the blend below.
            case PartKeys::Kind::Active: object->SetActive(value.x > 0.5f); break;
            }
        }
        // From x 2 to x 4, a share of 0.25 gives 2.5.
        to.position = glm::mix(part.from.position, to.position, share);
        to.rotation = glm::slerp(part.from.rotation, to.rotation, share);
        to.scale = glm::mix(part.from.scale, to.scale, share);
        const Transform& now = object->place.Local();
        if (now.position != to.position || now.rotation != to.rotation || now.scale != to.scale)
            object->place.SetLocal(to);
    }
}

void Animator::Tell(const Playback::Happening& happening) {
    if (happening.kind == Playback::Happening::Kind::Event) {
        const ClipEvent& event = *happening.event;
        if (!Object().Send(event.name, std::to_string(event.number)))
            Log::Warning(Describe() + ": nothing here knows '" + event.name + "'");
        return;
    }
    IAnimListener* listener = listeners_[happening.report].Get();
    const bool starts = happening.kind == Playback::Happening::Kind::StateStarted;
    // Every start or end replaces `heard_`, so an end is told only if the start just before it
    // was. After a heard start of 3, the end of 3 is passed on and empties `heard_`; a listener
    // added during the state hears no end.
    const bool endsHeard = std::exchange(heard_, starts && listener ? std::optional(happening.report)
                                                                    : std::nullopt) == happening.report;
    if (listener && (starts || endsHeard))
        GetWorld().Try(*this, [&] {
            starts ? listener->OnAnimStart(happening.report) : listener->OnAnimEnd(happening.report);
        });
}

} // namespace animation
