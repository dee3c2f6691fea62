/*
 * Collects stretches of indices and sends them to the driver together. Add fills two parallel
 * lists, of byte offsets and of lengths, and both ways of drawing empty them again. The buffer
 * given to them must have its indices filled already.
 */
#include "engine/picture/driver/Runs.h"

#include "engine/picture/driver/DrawingCost.h"
#include "engine/picture/driver/Passes.h"

#include <cstdint>
#include <numeric>

namespace picture {

namespace {

constexpr std::size_t manyVertices = 30'000; ///< With fewer, waking the cores once more costs what it gains.

} // namespace

void Runs::Add(std::size_t first, std::size_t count) {
    if (count == 0)
        return;
    // Add(0, 6) and Add(6, 3) become one run of 9, while Add(12, 3) then begins another at byte
    // 48. Clear leaves `end_` as it was, so the check for an empty list is needed.
    if (!counts_.empty() && first == end_) {
        counts_.back() += static_cast<GLsizei>(count);
    } else {
        firsts_.push_back(reinterpret_cast<const void*>(first * sizeof(std::uint32_t)));
        counts_.push_back(static_cast<GLsizei>(count));
    }
    end_ = first + count;
    vertices_ += count;
}

void Runs::Draw(const VertexBuffer& buffer) {
    buffer.Bind();
    Send(0, counts_.size());
    Clear();
}

void Runs::DrawInHalves(const VertexBuffer& buffer) {
    if (vertices_ < manyVertices || !DrawsWithoutCard())
        return Draw(buffer);
    // Counts whole runs, which are not split. Of 20000, 20000 and 10000 vertices the first two go
    // ahead, as only they reach 25000. A single run is sent at once, and the second Send finds
    // nothing.
    std::size_t half = 0;
    for (std::size_t vertices = 0; vertices < vertices_ / 2; ++half)
        vertices += static_cast<std::size_t>(counts_[half]);
    buffer.Bind();
    Send(0, half);
    // Makes the driver begin with the first half now; otherwise it could wait for more commands.
    glFlush();
    EndPass();
    Send(half, counts_.size());
    Clear();
}

void Runs::Send(std::size_t from, std::size_t to) const {
    if (from == to)
        return;
    const std::span counts(&counts_[from], to - from);
    glMultiDrawElements(GL_TRIANGLES, counts.data(), GL_UNSIGNED_INT, &firsts_[from],
                        static_cast<GLsizei>(counts.size()));
    sentToDriver.Count(static_cast<std::size_t>(std::accumulate(counts.begin(), counts.end(), 0)));
}

void Runs::Clear() {
    firsts_.clear();
    counts_.clear();
    vertices_ = 0;
}

} // namespace picture
