#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

/// Gives the arrow keys a meaning of its window's own: `mainUI->Add<ui::Arrows>().pressed.Add(..)`. While
/// Enter means a button of that window, the keys come here and move no frame from button to button.
class Arrows : public Object {
public:
    Signal<glm::vec2> pressed; ///< one step to the right or down, or against that
};

} // namespace ui
