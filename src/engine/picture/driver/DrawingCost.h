#pragma once

#include <cstddef>

namespace picture {

struct DrawingCost {
    int drawCalls = 0;
    std::size_t triangles = 0;

    void Count(std::size_t vertices) {
        ++drawCalls;
        triangles += vertices / 3;
    }
};

/// Counted where the driver is called, and begun anew with each frame by the renderer.
inline DrawingCost sentToDriver;

} // namespace picture
