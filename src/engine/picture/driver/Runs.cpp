#include "engine/picture/driver/Runs.h"

#include <cstdint>
#include <numeric>

namespace picture {

void Runs::Add(std::size_t first, std::size_t count) {
    if (count == 0)
        return;
    if (!counts_.empty() && first == end_) {
        counts_.back() += static_cast<GLsizei>(count);
    } else {
        firsts_.push_back(reinterpret_cast<const void*>(first * sizeof(std::uint32_t)));
        counts_.push_back(static_cast<GLsizei>(count));
    }
    end_ = first + count;
}

std::size_t Runs::Draw(const CornerBuffer& buffer) {
    if (counts_.empty())
        return 0;
    buffer.Bind();
    glMultiDrawElements(GL_TRIANGLES, counts_.data(), GL_UNSIGNED_INT, firsts_.data(),
                        static_cast<GLsizei>(counts_.size()));
    const GLsizei corners = std::accumulate(counts_.begin(), counts_.end(), 0);
    firsts_.clear();
    counts_.clear();
    return static_cast<std::size_t>(corners) / 3;
}

} // namespace picture
