#pragma once

#include "engine/ui/controls/Button.h"

namespace ui {

class Root;
class Scroll;

/// The button that the arrow keys have reached. It wears a frame, and Enter presses it, until the player
/// takes the mouse or a finger.
class Focus {
public:
    void Begin(Root& root); ///< at the button that Enter presses, or near the middle
    /// To the nearest button on that side that can be pressed; without a frame seen from where it would
    /// begin. Lists scroll along. False, and nothing changes, when there is none.
    bool Move(Root& root, glm::vec2 way);
    void Follow(const Root& root); ///< keeps the frame around it, and hides that while it cannot be pressed
    void End();
    Button* Get() const; ///< null while there is no frame

private:
    void Take(Root& root, Button& button);
    static Button* Next(Root& root, const Button* from, glm::vec2 way);
    static Button* NextInList(Root& root, Scroll& list, Rect from, glm::vec2 way);

    Ref<Button> button_;
    Ref<Object> frame_;
};

} // namespace ui
