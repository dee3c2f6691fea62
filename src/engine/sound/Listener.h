#pragma once

#include "engine/world/Component.h"

namespace sound {

/// The ears of the player stand where this object stands. One at a time; the last one that moves counts.
class Listener : public Component {
public:
    void OnAfterFrame() override;
};

} // namespace sound
