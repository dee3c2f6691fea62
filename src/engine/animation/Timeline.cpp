/*
 * Plays keyed movements, camera views, activations, animator changes and sounds along one clock.
 * Each tick moves `time_` on, cues the moments just passed and then shows the state that belongs
 * to the new time. Showing depends on the time alone and can be repeated at will, while cueing
 * needs the span between two times, so that a moment is not fired again on the next tick. Play
 * signs up for the world's ticks and Stop signs off, also on destruction, so that no tick reaches
 * a dead object.
 */
#include "engine/animation/Timeline.h"

#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "engine/sound/Source.h"
#include "engine/world/World.h"

#include <cmath>

namespace animation {

FIELDS(Timeline, places, angles, scales, views, active, animations, sounds, startsAtOnce, loops)
FIELDS(Timeline::Key, time, to, ease)
FIELDS(Timeline::Track, object, keys)
FIELDS(Timeline::View, time, to, ease)
FIELDS(Timeline::ViewTrack, camera, keys)
FIELDS(Timeline::Activation, object, from, to)
FIELDS(Timeline::Animation, animator, time, set, to, clip)
FIELDS(Timeline::Sound, source, time)

namespace {

/// Calls `show` with two neighbours and the share of the way between them; with nothing before the first key.
template <class Keys, class Show> void At(const Keys& keys, float time, Show show) {
    if (keys.empty() || time < keys.front().time)
        return;
    // Finds the first key later than `time`; the keys must be in order of time. Since `from` is
    // not later than `time` and `to` is, the division below never meets zero, and two keys at the
    // same time make a jump.
    std::size_t next = 1;
    while (next < keys.size() && keys[next].time <= time)
        ++next;
    const auto& from = keys[next - 1];
    if (next == keys.size())
        return show(from, from, 1.f);
    const auto& to = keys[next];
    show(from, to, Eased(to.ease, (time - from.time) / (to.time - from.time)));
}

} // namespace

void Timeline::OnCreated() {
    if (startsAtOnce)
        Play();
}

void Timeline::OnDestroyed() { Stop(); }

void Timeline::Play() {
    time_ = 0;
    // Signs up only if not yet playing; a second Play just starts again from 0.
    if (!std::exchange(playing_, true))
        GetWorld().animate.Add({this, &Timeline::OnAnimate});
    Show(0);
    // Cue leaves out its lower bound, so -1 lets moments at time 0 fire.
    Cue(-1, 0);
}

void Timeline::Stop() {
    if (std::exchange(playing_, false))
        GetWorld().animate.Remove({this, &Timeline::OnAnimate});
}

float Timeline::Length() const {
    float length = 0;
    const auto add = [&length](float time) { length = std::max(length, time); };
    for (const auto* tracks : {&places, &angles, &scales})
        for (const Track& track : *tracks)
            add(track.keys.empty() ? 0 : track.keys.back().time);
    for (const ViewTrack& track : views)
        add(track.keys.empty() ? 0 : track.keys.back().time);
    // An open end does not count, or the length would be endless: from 2 to 5 gives 5, from 2 with
    // the default end gives 2.
    for (const Activation& each : active)
        add(each.to < 1e8f ? each.to : each.from);
    for (const Animation& each : animations)
        add(each.time);
    for (const Sound& each : sounds)
        add(each.time);
    return length;
}

void Timeline::OnAnimate() {
    // While the component is inactive its time stands still.
    if (!IsActive())
        return;
    const float from = time_, length = Length();
    time_ += GetWorld().clock.delta;
    // Before the wrap below, so that moments at the very end still fire.
    Cue(from, time_);
    // With a length of 4, a tick from 3.9 to 4.1 first cues what lies up to 4.1, then goes on at
    // 0.1 and cues from 0 to 0.1. A length of 0 would make fmod return NaN.
    if (loops && length > 0 && time_ >= length) {
        time_ = std::fmod(time_, length);
        Cue(-1, time_);
    }
    // Before Stop, so that the last keys are reached even if the tick went past them.
    Show(time_);
    if (!loops && time_ >= length)
        Stop();
}

void Timeline::Show(float time) {
    for (const Track& track : places)
        if (SceneObject* object = track.object.Get())
            At(track.keys, time, [&](const Key& from, const Key& to, float share) {
                object->place.SetLocalPosition(glm::mix(from.to, to.to, share));
            });
    for (const Track& track : angles)
        if (SceneObject* object = track.object.Get())
            At(track.keys, time, [&](const Key& from, const Key& to, float share) {
                object->place.SetLocalAngles(glm::mix(from.to, to.to, share));
            });
    for (const Track& track : scales)
        if (SceneObject* object = track.object.Get())
            At(track.keys, time, [&](const Key& from, const Key& to, float share) {
                object->place.SetLocalScale(glm::mix(from.to, to.to, share));
            });
    for (const ViewTrack& track : views)
        if (picture::Camera* camera = track.camera.Get())
            At(track.keys, time, [&](const View& from, const View& to, float share) {
                camera->fieldOfView = glm::mix(from.to, to.to, share);
            });
    // The end is excluded. If an object is listed more than once, the last entry decides.
    for (const Activation& each : active)
        if (SceneObject* object = each.object.Get())
            object->SetActive(time >= each.from && time < each.to);
}

/// What lies after `from` and not after `to`.
void Timeline::Cue(float from, float to) {
    // Open below and closed above, so that neighbouring spans neither miss a moment nor fire it
    // twice.
    const auto isDue = [&](float time) { return time > from && time <= to; };
    for (const Animation& each : animations) {
        Animator* animator = each.animator.Get();
        if (!animator || !isDue(each.time))
            continue;
        if (!each.set.empty())
            animator->Set(each.set, each.to);
        else
            animator->clip = each.clip;
    }
    for (const Sound& each : sounds)
        if (sound::Source* source = each.source.Get(); source && isDue(each.time))
            source->Play();
}

} // namespace animation
