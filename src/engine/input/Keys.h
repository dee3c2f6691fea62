#pragma once

#include <map>
#include <string>
#include <string_view>

namespace input {

/// Names of keys have no spaces: `R`, `7`, `LeftShift`, `MouseRight`, `WheelUp`. Letters and signs mean the
/// place on an American keyboard, whatever is printed there.
bool IsKey(std::string_view name);
/// As it stands on the screen: `RMB`, `Shift`, `Esc`, `R`.
std::string_view KeyCap(std::string_view name);

/// Keys and buttons as they stand in a frame. A key that goes down and up between two frames counts as
/// pressed and released in the same one.
class Keys {
public:
    struct State {
        bool isDown = false, wentDown = false;
    };
    State Of(std::string_view key) const;

    void Press(std::string_view key);
    void Release(std::string_view key);
    void ReleaseAll(std::string_view beginning = ""); ///< those whose names begin so
    void BeginFrame();

private:
    std::map<std::string, State, std::less<>> next_, now_;
};

} // namespace input
