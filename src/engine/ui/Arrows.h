#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

/// Gives the arrow keys a meaning of its window's own: `mainUI->Add<ui::Arrows>().pressed.Add(..)`. One that
/// the window has no use for puts the frame on the next button, or on the main one when none lies on that
/// side. From then on they move that, until there is no button on that side: then they come here again.
class Arrows : public Object {
public:
    /// One step to the right or down, or against that. The flag says that the window has used it; whoever has
    /// not takes it away.
    Signal<glm::vec2, bool&> pressed;
};

} // namespace ui
