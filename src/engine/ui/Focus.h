#pragma once

#include "engine/ui/controls/Button.h"

namespace ui {

class Root;
class Scroll;

/// The button that the arrow keys have reached. It wears a frame, and Enter presses it, until the player
/// takes the mouse or a finger.
class Focus {
public:
    /// At the button that Enter presses, at what a list has chosen, or near the middle.
    void Begin(Root& root);
    /// To the nearest button on that side that can be pressed, in the same window if it has one; without a
    /// frame seen from what Enter presses, or the middle. Lists scroll along. False, and nothing changes,
    /// when there is none.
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
