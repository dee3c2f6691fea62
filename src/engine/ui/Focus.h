#pragma once

#include "engine/ui/controls/Button.h"

namespace ui {

class Root;

/// The button that the arrow keys have reached. It wears a frame, and Enter presses it, until the player
/// takes the mouse or a finger.
class Focus {
public:
    /// To the nearest of these buttons on that side that can be pressed.
    void Move(Root& root, std::vector<Button*> reachable, glm::vec2 way);
    void Follow(); ///< keeps the frame around it
    void End();
    Button* Get() const { return button_.Get(); }

private:
    Ref<Button> button_;
    Ref<Object> frame_;
};

} // namespace ui
