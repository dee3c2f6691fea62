#include "engine/ui/objects/Transition.h"

#include "engine/ui/objects/Group.h"
#include "engine/world/World.h"

#include <cmath>
#include <set>

namespace ui {

namespace {

using Property = ComponentFile::Property;

} // namespace

float Transition::Length() const {
    float length = 0;
    for (const auto& track : tracks_)
        length = std::max(length, track.start + track.seconds);
    return length;
}

void Transition::Play(Action<> end) { Start(isEndless_ ? -1 : 1, false, std::move(end)); }
void Transition::PlayBackwards(Action<> end) { Start(isEndless_ ? -1 : 1, true, std::move(end)); }
void Transition::PlayAgain(int times, Action<> end) { Start(times, false, std::move(end)); }

void Transition::Start(int times, bool isBackwards, Action<> end) {
    end_ = std::move(end);
    times_ = times;
    isBackwards_ = isBackwards;
    isPaused_ = false;
    ++run_;
    time_ = 0;
    if (!std::exchange(isPlaying_, true) && World::Exists())
        World::Current().animate.Add({this, &Transition::Advance});
    Show(0);
    RunHooks(-1, 0);
    if (Length() <= 0)
        Stop(true, true);
}

void Transition::Stop(bool toEnd, bool runEnd) {
    if (!std::exchange(isPlaying_, false))
        return;
    if (World::Exists())
        World::Current().animate.Remove({this, &Transition::Advance});
    if (toEnd)
        Show(Length());
    const Action<> end = std::exchange(end_, {});
    if (end && runEnd && World::Exists())
        World::Current().Try(*this, [&] { end(); });
}

void Transition::Leave() {
    isPlaying_ = false;
    end_ = {};
    Part::Leave();
}

void Transition::Advance() {
    if (!isPlaying_ || isPaused_)
        return;
    const Clock& clock = World::Current().clock;
    const float before = time_, length = Length();
    const bool isReal = isInRealTime || (group_ && group_->IsInRealTime());
    time_ += (isReal ? clock.realDelta : clock.delta) * std::max(0.f, speed);
    if (time_ < length) {
        Show(time_);
        return RunHooks(before, time_);
    }
    const int run = run_;
    RunHooks(before, length);
    if (!isPlaying_ || run != run_)
        return;
    if (times_ > 0 && --times_ == 0)
        return Stop(true, true);
    time_ = std::fmod(time_, length);
    Show(time_);
    RunHooks(-1, time_);
}

void Transition::Show(float time) {
    if (!group_)
        return;
    const float at = isBackwards_ ? Length() - time : time;
    for (auto track = tracks_.begin(); track != tracks_.end(); ++track) {
        const auto isSame = [&](const auto& other) {
            return other.child == track->child && other.property == track->property;
        };
        Object* child = track->property == Property::Moment ? nullptr
                        : track->child == "this"            ? group_
                                                            : group_->Find(track->child);
        if (!child || (at < track->start && std::any_of(tracks_.begin(), track, isSame)))
            continue; // an earlier track still moves it
        const float share = track->seconds > 0 ? std::clamp((at - track->start) / track->seconds, 0.f, 1.f)
                                               : (at >= track->start ? 1.f : 0.f);
        Set(*child, track->property, track->from + (track->to - track->from) * Eased(track->ease, share));
    }
}

void Transition::Set(Object& child, Property property, float value) {
    const glm::vec2 scale = child.Scale();
    switch (property) {
    case Property::X: child.offset_.x = value; break;
    case Property::Y: child.offset_.y = value; break;
    case Property::Scale: child.SetScale(value); break;
    case Property::ScaleX: child.SetScale({value, scale.y}); break;
    case Property::ScaleY: child.SetScale({scale.x, value}); break;
    case Property::Turn: child.SetTurn(value); break;
    case Property::Flip: child.SetFlip(value); break;
    case Property::Alpha: child.SetAlpha(value); break;
    case Property::Shown: child.SetVisible(value > 0.5f); break;
    case Property::Share: child.Apply({Key::Share, value}); break;
    case Property::Moment: break;
    }
    Changed();
}

void Transition::SetHook(const std::string& label, Action<> action) { hooks_[label] = std::move(action); }

void Transition::RunHooks(float from, float to) {
    const float length = Length();
    std::vector<Action<>> due;
    std::set<std::pair<std::string_view, float>> passed; // a line with several properties is one moment
    for (const auto& track : tracks_) {
        const float at = isBackwards_ ? length - track.start : track.start;
        const auto hook = hooks_.find(track.label);
        if (hook != hooks_.end() && at > from && at <= to && passed.emplace(track.label, at).second)
            due.push_back(hook->second);
    }
    for (const Action<>& action : due)
        World::Current().Try(*this, [&] { action(); });
}

void Transition::SetValues(std::string_view label, float from, float to) {
    for (auto& track : tracks_)
        if (track.label == label) {
            track.from = from;
            track.to = to;
        }
}

} // namespace ui
