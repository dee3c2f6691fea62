#pragma once

#include "engine/ui/objects/Object.h"
#include "engine/world/SceneObject.h"

namespace ui {

/// Stands on the scene object of everything shown: the way back from a component to what it is attached to.
///     if (auto* shown = Object().Get<ui::Shown>()) shown->object->Free();
class Shown : public Component {
public:
    Ref<ui::Object> object;
};

} // namespace ui
