#include "engine/world/World.h"
#include "engine/ui/Objects.h"

#include <algorithm>

namespace ui {

void Pages::Turn(std::size_t page) {
    if (page == page_ || page >= file_.names.size())
        return;
    page_ = page;
    group_.Refresh(file_);
    for (const auto& [own, button] : buttons_)
        if (button)
            button->Apply({Key::Page, 0, {}, own == page ? "chosen=yes" : "chosen=no"});
    changed.Raise();
}

void Pages::Link(std::string_view page, Button& button) {
    button.turns_ = this;
    button.page_ = static_cast<std::size_t>(std::ranges::find(file_.names, page) - file_.names.begin());
    buttons_.emplace_back(button.page_, &button);
    if (button.page_ == page_)
        button.Apply({Key::Page, 0, {}, "chosen=yes"});
}

void Pages::Turn(std::string_view page) {
    const auto found = std::ranges::find(file_.names, page);
    if (found == file_.names.end())
        throw std::invalid_argument(group_.name + ": " + name + ": has no page '" + std::string(page) + "'");
    Turn(static_cast<std::size_t>(found - file_.names.begin()));
}

void Group::Turn(std::string_view pages, std::string_view page) {
    auto* found = dynamic_cast<Pages*>(FindPart(pages));
    if (!found)
        throw std::invalid_argument(name + ": has no pages '" + std::string(pages) + "'");
    found->Turn(page);
}

float Motion::Length() const {
    float length = 0;
    for (const auto& track : file_.tracks)
        length = std::max(length, track.start + track.seconds);
    return length;
}

void Motion::Play(std::optional<Handler<>> end) {
    end_ = end;
    time_ = speed < 0 ? Length() : 0;
    Set(time_);
    if (!std::exchange(playing_, true))
        World::Current().animate.Add({this, &Motion::OnAnimate});
    if (Length() <= 0)
        Stop(true);
}

void Motion::Stop(bool runEnd) {
    if (!std::exchange(playing_, false))
        return;
    World::Current().animate.Remove({this, &Motion::OnAnimate});
    Set(speed < 0 ? 0 : Length());
    if (const auto end = std::exchange(end_, {}); end && runEnd)
        World::Current().Try(*this, [&] { (*end)(); });
}

void Motion::OnAnimate() {
    if (!playing_)
        return;
    const Clock& clock = World::Current().clock;
    time_ += (realTime ? clock.realDelta : clock.delta) * speed;
    const float length = Length();
    if (file_.endless && length > 0)
        time_ = std::fmod(time_ + length, length);
    if (time_ < 0 || time_ >= length)
        return Stop(true);
    Set(time_);
}

void Motion::Set(float time) {
    const auto& tracks = file_.tracks;
    for (auto track = tracks.begin(); track != tracks.end(); ++track) {
        const auto same = [&](const auto& other) {
            return other.child == track->child && other.set == track->set;
        };
        Object* child = track->child == "this" ? &group_ : group_.Find(track->child);
        if (!child || (time < track->start && std::any_of(tracks.begin(), track, same)))
            continue; // an earlier track still moves it
        const float share =
            track->seconds > 0 ? std::clamp((time - track->start) / track->seconds, 0.f, 1.f) : 1;
        track->set(*child, track->from + (track->to - track->from) * track->curve(share));
    }
}

} // namespace ui
