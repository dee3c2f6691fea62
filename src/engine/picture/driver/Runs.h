#pragma once

#include "engine/picture/driver/GlObjects.h"

#include <vector>

namespace picture {

/// Stretches of a buffer's indices that are drawn with one call.
class Runs {
public:
    /// Both in vertices. What follows on the last one joins it, and an empty one is left out: drivers forget
    /// everything behind it.
    void Add(std::size_t first, std::size_t count);
    /// Both leave it empty again.
    void Draw(const VertexBuffer& buffer);
    /// A driver without a graphics card prepares all triangles on one core before the others begin to paint.
    /// Of many triangles, it is told to paint the first half while it prepares the second.
    void DrawInHalves(const VertexBuffer& buffer);

private:
    void Send(std::size_t from, std::size_t to) const;
    void Clear();

    std::vector<const void*> firsts_;
    std::vector<GLsizei> counts_;
    std::size_t end_ = 0, vertices_ = 0;
};

} // namespace picture
