// What a finger that began on an object means to its gestures.
#include "engine/ui/objects/Touches.h"

#include "engine/ui/objects/Object.h"

namespace ui {

struct Object::Gestures {
    SwipeGesture swipe;
    LongPressGesture press;
};

Object::Object() = default;
Object::~Object() = default;

SwipeGesture& Object::Swipe() {
    if (!gestures_)
        gestures_ = std::make_unique<Gestures>();
    return gestures_->swipe;
}

LongPressGesture& Object::LongPress() {
    Swipe();
    return gestures_->press;
}

void Object::BeginGestures() {
    if (!gestures_)
        return;
    gestures_->swipe.speed_ = {0, 0};
    gestures_->swipe.isUnderWay_ = false;
    gestures_->press.next_ = gestures_->press.delay;
    gestures_->press.count_ = 0;
}

void Object::MoveGestures(glm::vec2 way, float seconds) {
    if (!gestures_)
        return;
    SwipeGesture& swipe = gestures_->swipe;
    if (seconds > 0)
        swipe.speed_ = (swipe.speed_ + way / seconds) / 2.f;
    if (!std::exchange(swipe.isUnderWay_, true))
        swipe.began.Raise();
    swipe.moved.Raise(way);
}

void Object::HoldGestures(float seconds) {
    if (!gestures_ || !gestures_->press.pressed.HasActions())
        return;
    LongPressGesture& press = gestures_->press;
    if (press.count_ > 0 && !press.repeats)
        return;
    if (press.next_ > 0 && (press.next_ -= seconds) > 0)
        return;
    press.next_ = std::max(0.f, press.next_ + press.interval);
    ++press.count_;
    press.pressed.Raise();
}

void Object::EndGestures() {
    if (!gestures_)
        return;
    if (std::exchange(gestures_->press.count_, 0) > 0)
        gestures_->press.ended.Raise();
    if (!isFreed_ && std::exchange(gestures_->swipe.isUnderWay_, false))
        gestures_->swipe.ended.Raise(gestures_->swipe.speed_);
}

} // namespace ui
