#pragma once

#include "engine/world/Component.h"

/// Stands in the scene "Main": opens the window to which the switch leads, the hub where there is none.
class HomeController : public Component {
public:
    void OnFirstFrame() override;
};
