/*
 * Gathers reports of keys, mouse, fingers and text, and brings them all forward together when the
 * world's readInput event calls BeginFrame, so that answers about them hold still within a frame.
 * Press decides by `HoldsMouse` and `caret_` whether a press becomes a key, finger 0 or an early
 * press. HoldMouse and SetFocus end what was begun in the state before.
 */
#include "engine/input/Input.h"

#include "engine/world/World.h"

namespace input {
namespace {
Input* current = nullptr;
}

Input::Input(World& world, Actions actions) : clock_(world.clock), actions_(std::move(actions)) {
    // Throws before `current` changes, and the destructor does not run then, so the first input
    // stays the current one.
    if (current)
        throw std::logic_error("there is an input already");
    current = this;
    world.readInput.Add({this, &Input::BeginFrame});
}

Input::~Input() { current = nullptr; }

Input& Input::Current() {
    if (!current)
        throw std::logic_error("there is no input");
    return *current;
}

bool Input::Any(std::string_view action, bool Keys::State::*member) const {
    return std::ranges::any_of(actions_.Keys(action),
                               [&](const std::string& key) { return keys_.Of(key).*member; });
}

bool Input::IsPressed(std::string_view action) const { return Any(action, &Keys::State::wentDown); }
bool Input::IsHeld(std::string_view action) const { return Any(action, &Keys::State::isDown); }

void Input::BeginFrame() {
    keys_.BeginFrame();
    fingers_.BeginFrame();
    motion_.BeginFrame();
    wheel_.BeginFrame();
    typed_.BeginFrame();
}

void Input::HoldMouse(bool hold) {
    if (wantsMouse_ == hold)
        return;
    wantsMouse_ = hold;
    ForgetMouse();
    constexpr double justBefore = 2; // on a slow machine a window leaves late
    // Pressed at 10.0, a button counts when the mouse is held at 11.5, but no longer at 12. It
    // goes down and up at once, so IsPressed sees it and IsHeld does not.
    if (!early_.empty() && HoldsMouse() && clock_.realNow - earlyAt_ < justBefore) {
        keys_.Press(early_);
        keys_.Release(early_);
    }
    early_.clear();
}

void Input::SetFocus(bool hasFocus) {
    if (hasFocus_ == hasFocus)
        return;
    hasFocus_ = hasFocus;
    ForgetMouse();
    keys_.ReleaseAll();
    fingers_.CancelAll();
}

/// What was begun with a held mouse does not go on with a free one, and the other way round.
void Input::ForgetMouse() {
    keys_.ReleaseAll("Mouse");
    fingers_.Cancel(0);
    // Clears `now` as well as `next`, so the motion is gone for the rest of this frame too.
    motion_ = {};
}

void Input::Press(std::string_view key) {
    // A press of any key, also on the keyboard, makes an earlier one on the free mouse void.
    early_.clear();
    const bool isMouse = key.starts_with("Mouse") || key.starts_with("Wheel");
    if (isMouse ? HoldsMouse() : !caret_)
        keys_.Press(key);
    else if (key == "MouseLeft")
        fingers_.Put(0, pointer_);
    else if (isMouse) {
        early_ = key;
        earlyAt_ = clock_.realNow;
    }
}

void Input::Release(std::string_view key) {
    // Goes to both the keys and the finger, because the mouse may have been held or freed since
    // the press. The one that is not down ignores it.
    keys_.Release(key);
    if (key == "MouseLeft")
        fingers_.Lift(0);
}

void Input::MovePointer(glm::vec2 place) {
    pointer_ = place;
    fingers_.Move(0, place);
}

void Input::MoveMouse(glm::vec2 way) {
    if (HoldsMouse())
        motion_.next += way;
}

void Input::TurnWheel(float notches) {
    wheel_.next += notches;
    notches_ += notches;
    // Three turns of 0.4 make 1.2 and press WheelUp once; the 0.2 beyond is dropped, and a single
    // turn of 3 also gives one press.
    if (std::abs(notches_) < 1) // a touchpad turns it by small parts
        return;
    const std::string_view key = notches_ > 0 ? "WheelUp" : "WheelDown";
    notches_ = 0;
    Press(key);
    Release(key);
}

void Input::Type(Typing typing) {
    if (caret_)
        typed_.next.push_back(std::move(typing));
}

} // namespace input
