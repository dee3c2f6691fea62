/*
 * Collects the corners of moving things in one vector, sends them to the driver at once and draws
 * chosen parts of them. After Clear(), the corners of a thing are appended, then Add() closes its
 * range; Send() has to follow before the first draw. The draws differ only in the test that they
 * hand to DrawWhere().
 */
#include "engine/picture/MovingThings.h"

namespace picture {

void MovingThings::Clear() {
    corners_.clear();
    ranges_.clear();
}

// The thing gets what was appended since the last range: if that ended at 42 and 60 corners are
// there, it gets 18. Without new corners it gets no range.
void MovingThings::Add(const Thing& thing) {
    const std::size_t first = ranges_.empty() ? 0 : ranges_.back().first + ranges_.back().count;
    if (corners_.size() > first)
        ranges_.push_back({thing, first, corners_.size() - first});
}

void MovingThings::Send() {
    if (!corners_.empty())
        buffer_.Fill(corners_.data(), corners_.size(), GL_STREAM_DRAW);
}

template <class Wanted> std::size_t MovingThings::DrawWhere(const Wanted& wanted) const {
    static std::vector<GLint> firsts; // kept to save their memory
    static std::vector<GLsizei> counts;
    firsts.clear();
    counts.clear();
    std::size_t corners = 0, end = 0;
    for (const Range& range : ranges_) {
        if (!wanted(range.thing))
            continue;
        corners += range.count;
        // Wanted ranges that touch become one: 0 to 6 and 6 to 9 are drawn as 9 corners from 0.
        if (!firsts.empty() && end == range.first) {
            counts.back() += static_cast<GLsizei>(range.count);
        } else {
            firsts.push_back(static_cast<GLint>(range.first));
            counts.push_back(static_cast<GLsizei>(range.count));
        }
        end = range.first + range.count;
    }
    if (firsts.empty())
        return 0;
    buffer_.Bind();
    glMultiDrawArrays(GL_TRIANGLES, firsts.data(), counts.data(), static_cast<GLsizei>(firsts.size()));
    return corners / 3;
}

std::size_t MovingThings::Draw(const Frustum& frustum, std::uint32_t mask, Kind kind) const {
    return DrawWhere([&](const Thing& thing) {
        return thing.kind == kind && mask >> thing.layer & 1 && frustum.Touches(thing.middle, thing.radius);
    });
}

// Neither layer nor kind counts here, so things of kind ShadowOnly can pass.
std::size_t MovingThings::DrawShadows(const Frustum& sunlit) const {
    return DrawWhere(
        [&](const Thing& thing) { return thing.castsShadow && sunlit.Touches(thing.middle, thing.radius); });
}

std::size_t MovingThings::DrawOutlined(const Frustum& frustum, std::uint32_t mask,
                                       const Outline* outline) const {
    return DrawWhere([&](const Thing& thing) {
        return thing.outline == outline && thing.kind != Kind::ShadowOnly && mask >> thing.layer & 1 &&
               frustum.Touches(thing.middle, thing.radius);
    });
}

} // namespace picture
