#pragma once

#include <cstddef>

namespace picture {

struct DrawingCost {
    int drawCalls = 0;
    std::size_t triangles = 0; ///< sent to the driver, shadows included

    void Count(std::size_t drawn) {
        drawCalls += drawn > 0;
        triangles += drawn;
    }
};

} // namespace picture
