#include "engine/ui/controls/Scroll.h"

#include "engine/ui/files/Kit.h"

namespace ui {

namespace {

constexpr float SlowDown = 4;    ///< a glide loses this share of its speed in a second
constexpr float LeastSpeed = 20; ///< points a second
constexpr float BarWidth = 4, LeastBar = 24;
constexpr float BarReach = 16; ///< of the mouse, from the edge

} // namespace

bool Scroll::Apply(const Setting& setting) {
    if (setting.key != Key::Sideways)
        return Group::Apply(setting);
    return isSideways_ = true;
}

float Scroll::Most() const {
    Settle();
    return most_;
}

void Scroll::MoveTo(float offset) {
    const float before = std::exchange(offset_, std::clamp(offset, 0.f, Most()));
    if (offset_ == before)
        return;
    Changed();
    OnScrolled();
    scrolled.Raise(offset_);
}

void Scroll::ScrollTo(float offset, float seconds) {
    speed_ = 0;
    Tween::StopAll(*this);
    if (seconds <= 0)
        return MoveTo(offset);
    Tween::Run(offset_, offset, seconds).For(*this).OnStep({this, [this](Tween& tween) {
                                                                MoveTo(tween.Value());
                                                            }});
}

void Scroll::Drag(glm::vec2 way, float seconds) {
    const float points = isSideways_ ? way.x : way.y;
    if (seconds > 0)
        speed_ = speed_ / 2 - points / seconds / 2; // smooths what a finger does
    MoveTo(offset_ - points);
}

bool Scroll::HasBarAt(glm::vec2 root) const {
    const glm::vec2 edge = rect_.size - FromRoot(root);
    return most_ > 0 && (isSideways_ ? edge.y : edge.x) < BarReach;
}

/// Its middle follows the mouse.
void Scroll::DragBar(glm::vec2 root) {
    const glm::vec2 at = FromRoot(root);
    const float length = BarLength();
    MoveTo(((isSideways_ ? at.x : at.y) - length / 2) / std::max(1.f, Room() - length) * most_);
}

float Scroll::BarLength() const { return std::max(LeastBar, Room() * Room() / (Room() + most_)); }

void Scroll::Glide(float seconds) {
    if (std::abs(speed_) < LeastSpeed) {
        speed_ = 0;
        return;
    }
    MoveTo(offset_ + speed_ * seconds);
    speed_ *= std::max(0.f, 1 - SlowDown * seconds);
    if (offset_ <= 0 || offset_ >= most_)
        speed_ = 0;
}

void Scroll::ArrangeChildren(glm::vec2 room) {
    Group::ArrangeChildren(room);
    float content = 0;
    for (const auto& child : Children())
        if (child->isVisible_)
            content = std::max(content, isSideways_ ? child->rect_.End().x : child->rect_.End().y);
    Limit(content, room);
}

void Scroll::Limit(float content, glm::vec2 room) {
    most_ = std::max(0.f, content - (isSideways_ ? room.x : room.y));
    clips_ = most_ > 0; // what fits needs no draw call of its own
    offset_ = std::clamp(offset_, 0.f, most_);
    for (const auto& child : Children())
        child->rect_.at -= isSideways_ ? glm::vec2(offset_, 0) : glm::vec2(0, offset_);
}

void Scroll::Draw(Canvas& canvas, const Frame& outside) {
    Group::Draw(canvas, outside);
    const Frame frame = Inside(outside);
    if (most_ <= 0 || frame.alpha <= 0)
        return;
    const float room = Room(), length = BarLength(), across = isSideways_ ? rect_.size.y : rect_.size.x;
    const auto draw = [&](float from, float size, const char* colour) {
        const glm::vec2 at{from, across - BarWidth}, extent{size, BarWidth};
        const bool isUpright = !isSideways_;
        canvas.Add(frame, isUpright ? Rect{{at.y, at.x}, {extent.y, extent.x}} : Rect{at, extent},
                   Kit::Current().atlas.White(), Kit::Current().tokens.Tone(colour).value_or(Colour{}));
    };
    draw(0, room, "steel");
    draw((room - length) * offset_ / most_, length, "mist");
}

} // namespace ui
