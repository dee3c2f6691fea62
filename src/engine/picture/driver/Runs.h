#pragma once

#include "engine/picture/driver/GlObjects.h"

#include <vector>

namespace picture {

/// Stretches of a buffer's order that are drawn with one call.
class Runs {
public:
    /// Both in corners. What follows on the last one joins it, and an empty one is left out: drivers forget
    /// everything behind it.
    void Add(std::size_t first, std::size_t count);
    /// Gives the number of triangles, and is empty again.
    std::size_t Draw(const CornerBuffer& buffer);

private:
    std::vector<const void*> firsts_;
    std::vector<GLsizei> counts_;
    std::size_t end_ = 0;
};

} // namespace picture
