#pragma once

#include "engine/picture/driver/GlObjects.h"

namespace picture {

class Scope;

/// What lies over the world when the player looks through a scope: black surround, rim and cross-hair.
class Reticle {
public:
    Reticle();
    /// Over the whole picture, whose width is `aspect` heights.
    void Draw(const Scope& scope, float aspect) const;

private:
    Program ink_;
    VertexBuffer buffer_;
    std::size_t vertices_ = 0;
};

} // namespace picture
