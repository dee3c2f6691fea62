#pragma once

#include "engine/world/Component.h"

namespace picture {

/// While it is active, the camera beside it looks through a rifle scope: a round picture with a reticle, dark
/// around it. What lies in the dark is not drawn. A shot may shake it.
class Scope : public Component {
public:
    float scale = 1, turn = 0;              ///< `turn` in degrees to the right
    static constexpr float radius = 0.955f; ///< of the round picture, as a share of half the picture's height
};

} // namespace picture
