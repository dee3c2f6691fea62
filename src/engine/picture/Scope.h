#pragma once

#include "engine/world/Component.h"

namespace picture {

/// While it is active, the camera beside it looks through a rifle scope: a round picture with a reticle, dark
/// around it. What lies in the dark is not drawn.
class Scope : public Component {
public:
    static constexpr float radius = 0.955f; ///< of the round picture, as a share of half the picture's height
};

} // namespace picture
