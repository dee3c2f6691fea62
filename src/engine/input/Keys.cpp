/*
 * Knows the names of keys and keeps their states in two maps. Press and Release change `next_`,
 * BeginFrame copies it to `now_`, and Of reads `now_` alone, so a state stays the same until the
 * next frame begins.
 */
#include "engine/input/Keys.h"

#include <algorithm>
#include <array>

namespace input {

bool IsKey(std::string_view name) {
    static constexpr std::array names = {
        "Space",     "Return",     "Escape",      "Tab",      "Backspace",  "Delete",    "Insert",
        "Home",      "End",        "PageUp",      "PageDown", "Left",       "Right",     "Up",
        "Down",      "LeftShift",  "LeftCtrl",    "LeftAlt",  "RightShift", "RightCtrl", "RightAlt",
        "-",         "=",          "[",           "]",        ";",          "'",         ",",
        ".",         "/",          "\\",          "`",        "Keypad+",    "Keypad-",   "KeypadEnter",
        "MouseLeft", "MouseRight", "MouseMiddle", "WheelUp",  "WheelDown"};
    // Letters count in upper case only: `R` is a key, `r` is not.
    const bool isLetter =
        name.size() == 1 && ((name[0] >= 'A' && name[0] <= 'Z') || (name[0] >= '0' && name[0] <= '9'));
    return isLetter || std::ranges::find(names, name) != names.end();
}

std::string_view KeyCap(std::string_view name) {
    static const std::map<std::string_view, std::string_view> caps = {
        {"MouseLeft", "LMB"},   {"MouseMiddle", "MMB"}, {"MouseRight", "RMB"}, {"WheelUp", "Wheel"},
        {"WheelDown", "Wheel"}, {"Escape", "Esc"},      {"Return", "Enter"},   {"KeypadEnter", "Enter"}};
    if (const auto cap = caps.find(name); cap != caps.end())
        return cap->second;
    // Cuts the side off, so `LeftShift` gives `Shift` and `Keypad+` gives `+`. The test of the
    // size keeps the arrow key `Left` from becoming empty.
    for (const std::string_view side : {"Left", "Right", "Keypad"})
        if (name.starts_with(side) && name.size() > side.size())
            return name.substr(side.size());
    return name;
}

Keys::State Keys::Of(std::string_view key) const {
    const auto found = now_.find(key);
    return found == now_.end() ? State{} : found->second;
}

void Keys::Press(std::string_view key) {
    State& state = next_[std::string(key)];
    // A repeated press of a key that is down does not count as new. The mark outlives a Release,
    // so a quick tap is still seen in the next frame.
    state.wentDown |= !state.isDown;
    state.isDown = true;
}

void Keys::Release(std::string_view key) {
    if (const auto found = next_.find(key); found != next_.end())
        found->second.isDown = false;
}

void Keys::ReleaseAll(std::string_view beginning) {
    // Release changes only a flag and never the map itself, so the loop may call it.
    for (const auto& [key, state] : next_)
        if (key.starts_with(beginning))
            Release(key);
}

void Keys::BeginFrame() {
    now_ = next_;
    // Has to follow the copy: `now_` keeps the mark for this one frame, while `isDown` carries
    // over.
    for (auto& [key, state] : next_)
        state.wentDown = false;
}

} // namespace input
