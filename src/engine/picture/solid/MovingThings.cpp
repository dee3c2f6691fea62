/*
 * Collects a frame's moving geometry in one mesh and draws chosen ranges of it. After Clear,
 * geometry is appended to Mesh and closed by Add; then Send uploads it once, before the draw calls
 * that filter the ranges by view, mask or outline.
 */
#include "engine/picture/solid/MovingThings.h"

#include "engine/picture/driver/Runs.h"

namespace picture {

void MovingThings::Clear() {
    mesh_.Clear();
    ranges_.clear();
}

void MovingThings::Add(const Thing& thing) {
    // A thing begins where the last one ended: after ranges of 30 and 12 indices the next starts
    // at 42. If nothing was appended, no range is made.
    const std::size_t first = ranges_.empty() ? 0 : ranges_.back().first + ranges_.back().count;
    if (mesh_.indices.size() > first)
        ranges_.push_back({thing, first, mesh_.indices.size() - first});
}

void MovingThings::Send() {
    if (mesh_.indices.empty())
        return;
    buffer_.Fill(mesh_.vertices.data(), mesh_.vertices.size(), GL_STREAM_DRAW);
    buffer_.FillIndices(mesh_.indices, GL_STREAM_DRAW);
}

template <class Wanted> void MovingThings::DrawWhere(const Wanted& wanted) const {
    static Runs runs; // kept to save its memory
    for (const Range& range : ranges_)
        if (wanted(range.thing))
            runs.Add(range.first, range.count);
    runs.Draw(buffer_);
}

void MovingThings::Draw(const Frustum& frustum, std::uint32_t mask, Kind kind) const {
    DrawWhere([&](const Thing& thing) {
        // Layer 3 passes when the mask has the bit of value 8.
        return thing.kind == kind && mask >> thing.layer & 1 && frustum.Touches(thing.middle, thing.radius);
    });
}

void MovingThings::DrawShadows(const Frustum& sunlit) const {
    DrawWhere([&](const Thing& thing) { return thing.CastsInto(sunlit); });
}

void MovingThings::DrawOutlined(const Frustum& frustum, std::uint32_t mask, const Outline* outline) const {
    DrawWhere([&](const Thing& thing) {
        return thing.outline == outline && thing.kind != Kind::ShadowOnly && mask >> thing.layer & 1 &&
               frustum.Touches(thing.middle, thing.radius);
    });
}

} // namespace picture
