#pragma once

#include <glm/vec2.hpp>

namespace input {

/// `Cancelled` takes the touch away without an end: the window lost the focus, or the game holds the mouse.
enum class Phase : char { Began, Moved, Resting, Ended, Cancelled };

/// A finger on the screen, or the mouse while its left button is down. Pixels, counted from the bottom left.
struct Touch {
    int finger = 0; ///< 0 is the mouse, 1 to 4 are fingers; a lifted finger frees its number
    Phase phase = Phase::Began;
    glm::vec2 place{0};
    glm::vec2 way{0}; ///< since the last frame
};

} // namespace input
