/*
 * Keeps the triangles of still things in batches, one for each call of Add, and draws them block
 * by block. Add cuts models into triangles, sorts them by block and lets Build lay them out; the
 * pieces remember which corners belong to which key, so that Remove can blank them. The corners
 * also stay in memory here, because rays and removal need them after the driver has its copy.
 */
#include "engine/picture/StillWorld.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace picture {

namespace {

constexpr float blockSize = 32;   ///< Metres: edge of the ground that one block covers.
constexpr float farAway = 300;    ///< Metres from the origin: behind it blocks are larger.
constexpr float coarsePixels = 6; ///< Where a metre has fewer pixels, nobody sees fine details.

/// Metres along the ray, or below 0.
float Hit(const glm::vec3& a, const glm::vec3& b, const glm::vec3& c, glm::vec3 origin, glm::vec3 way) {
    // Solves for the two shares u and v of the edges and for the distance. Dividing by the signed
    // area lets both sides of a triangle be hit.
    const glm::vec3 ab = b - a, ac = c - a, p = glm::cross(way, ac);
    const float area = glm::dot(ab, p);
    // The ray runs along the plane, or the triangle has no area, like those that Remove leaves
    // behind.
    if (std::abs(area) < 1e-9f)
        return -1;
    const glm::vec3 from = origin - a, q = glm::cross(from, ab);
    const float u = glm::dot(from, p) / area, v = glm::dot(way, q) / area;
    return u < 0 || v < 0 || u + v > 1 ? -1 : glm::dot(ac, q) / area;
}

} // namespace

/// On its way into a block: sorted, the triangles of a block lie side by side.
struct StillWorld::Triangle {
    int layer;
    float size, x, z; ///< of the block
    bool far, flat;
    std::size_t thing;
    std::array<SolidCorner, 3> corners;

    auto Block() const { return std::tie(layer, size, x, z); }
    // Within a block the full faces come before the far ones, and in each of these the casting
    // ones before the flat. Draw relies on this: a shorter count is enough to draw shadows alone.
    auto Order() const { return std::tie(layer, size, x, z, far, flat, thing); }
};

// Adds the model twice, in full and coarse; one without a coarse form serves as both.
void StillWorld::Cut(const Thing& thing, std::vector<Triangle>& triangles) {
    std::vector<SolidCorner> corners;
    for (const bool far : {false, true}) {
        const models::Model& model = far && thing.model->far ? *thing.model->far : *thing.model;
        corners.clear();
        AppendCorners(model, thing.where, nullptr, thing.tint, corners);
        for (std::size_t i = 0; i < model.faces.size(); ++i) {
            const SolidCorner* at = &corners[i * 3];
            const glm::vec3 middle = (at[0].place + at[1].place + at[2].place) / 3.f;
            // Size belongs to the key of a block, so a large and a small one with the same x and z
            // stay apart. Rounding down keeps the grid even across zero: with blocks of 32 metres,
            // x = 40 gives 1 and x = -5 gives -1.
            const float size =
                glm::length(glm::vec2(middle.x, middle.z)) < farAway ? blockSize : blockSize * 16;
            // The 0 is the place of `thing`, which Add fills in once the cut is done.
            triangles.push_back({thing.layer,
                                 size,
                                 std::floor(middle.x / size),
                                 std::floor(middle.z / size),
                                 far,
                                 !(thing.castsShadow && model.faces[i].shadow),
                                 0,
                                 {at[0], at[1], at[2]}});
        }
    }
}

void StillWorld::Add(std::span<const Thing> things) {
    if (things.empty())
        return;
    std::vector<Triangle> triangles;
    for (std::size_t i = 0; i < things.size(); ++i) {
        const std::size_t first = triangles.size();
        Cut(things[i], triangles);
        for (std::size_t t = first; t < triangles.size(); ++t)
            triangles[t].thing = i;
        for (models::Lamp lamp : things[i].model->lamps) {
            // Lamps are kept in world space, so `where` is not needed again.
            lamp.at = glm::vec3(things[i].where * glm::vec4(lamp.at, 1));
            lamps_[things[i].key].push_back(lamp);
        }
    }
    std::ranges::stable_sort(triangles, {}, &Triangle::Order);
    Build(things, triangles);
    ++changes_;
}

void StillWorld::Build(std::span<const Thing> things, const std::vector<Triangle>& triangles) {
    // The pieces point at their batch, which a list never moves when others come or go.
    Batch& batch = batches_.emplace_back();
    batch.corners.reserve(triangles.size() * 3);
    for (auto from = triangles.begin(); from != triangles.end();) {
        const auto to = std::find_if(from, triangles.end(),
                                     [&](const Triangle& each) { return each.Block() != from->Block(); });
        Block block{from->layer, {}, {}, {}, 0};
        glm::vec3 low(1e9f), high(-1e9f);
        for (; from != to; ++from) {
            // Sorting made each range contiguous, so its first corner and its counts describe it
            // fully.
            Range& range = from->far ? block.far : block.full;
            if (range.all == 0)
                range.first = static_cast<GLint>(batch.corners.size());
            range.all += 3;
            range.casting += from->flat ? 0 : 3;
            // Grows the last piece while the corners follow on, and otherwise starts another. A
            // key with triangles at corners 0 to 5 and 9 to 11 gets the pieces {0, 6} and {9, 3}.
            auto& pieces = pieces_[things[from->thing].key];
            if (pieces.empty() || pieces.back().batch != &batch ||
                pieces.back().first + pieces.back().count != batch.corners.size())
                pieces.push_back({&batch, batch.corners.size(), 0});
            pieces.back().count += 3;
            for (const SolidCorner& corner : from->corners) {
                low = glm::min(low, corner.place), high = glm::max(high, corner.place);
                batch.corners.push_back(corner);
            }
        }
        // A sphere around the box of both forms, so one test serves whichever is drawn.
        block.middle = (low + high) / 2.f;
        block.radius = glm::distance(low, high) / 2;
        batch.blocks.push_back(block);
    }
    batch.buffer.Fill(batch.corners.data(), batch.corners.size(), GL_STATIC_DRAW);
}

/// Its triangles shrink to points; the driver throws those away.
void StillWorld::Remove(Key key) {
    lamps_.erase(key);
    const auto found = pieces_.find(key);
    if (found == pieces_.end())
        return;
    for (const Piece& piece : found->second) {
        const auto from = piece.batch->corners.begin() + static_cast<std::ptrdiff_t>(piece.first);
        // Ranges and counts of the blocks stay as they are, since the corners keep their number.
        std::fill_n(from, piece.count, SolidCorner{});
        piece.batch->buffer.Replace(piece.first, &*from, piece.count);
    }
    pieces_.erase(found);
    // Works only after the key is erased above: a batch goes when no remaining piece points at it.
    std::erase_if(batches_, [this](const Batch& batch) {
        return std::ranges::none_of(pieces_, [&](const auto& each) {
            return std::ranges::any_of(each.second,
                                       [&](const Piece& piece) { return piece.batch == &batch; });
        });
    });
    ++changes_;
}

std::size_t StillWorld::Draw(const Frustum& frustum, std::uint32_t mask, float pixelsAtOneMetre,
                             Faces faces) {
    static std::vector<GLint> firsts; // kept to save their memory
    static std::vector<GLsizei> counts;
    std::size_t corners = 0;
    for (Batch& batch : batches_) {
        // Near ones first: what they hide costs nothing.
        std::ranges::sort(batch.blocks, {}, [&](const Block& block) { return frustum.Depth(block.middle); });
        firsts.clear();
        counts.clear();
        for (const Block& block : batch.blocks) {
            // Measured to the near edge of the block, and never 0 or less, even with the eye
            // inside.
            const float away = std::max(frustum.Depth(block.middle) - block.radius, 0.1f);
            // With 600 pixels at one metre, a metre shrinks below 6 pixels beyond 100 metres, and
            // from there the coarse form is drawn.
            const Range& range = pixelsAtOneMetre < coarsePixels * away ? block.far : block.full;
            const GLsizei count = faces == Faces::All ? range.all : range.casting;
            // The driver forgets everything behind an empty entry.
            if (count == 0 || !(mask >> block.layer & 1) || !frustum.Touches(block.middle, block.radius))
                continue;
            firsts.push_back(range.first);
            counts.push_back(count);
            corners += static_cast<std::size_t>(count);
        }
        if (firsts.empty())
            continue;
        batch.buffer.Bind();
        glMultiDrawArrays(GL_TRIANGLES, firsts.data(), counts.data(), static_cast<GLsizei>(firsts.size()));
    }
    return corners / 3;
}

// `direction` must have length 1, or `along` would not be in metres. Returns `most` unchanged when
// nothing is hit.
float StillWorld::HitDistance(glm::vec3 origin, glm::vec3 direction, std::uint32_t mask, float most) const {
    for (const Batch& batch : batches_) {
        for (const Block& block : batch.blocks) {
            const glm::vec3 way = block.middle - origin;
            const float along = glm::dot(way, direction);
            // Leaves out blocks whose sphere lies behind the origin, beyond `most` or beside the
            // ray. The last part is Pythagoras: a middle 5 metres away and 4 along the ray is 3
            // beside it, so a radius of 2 is missed.
            if (!(mask >> block.layer & 1) || along + block.radius < 0 || along - block.radius > most ||
                glm::dot(way, way) - along * along > block.radius * block.radius)
                continue;
            for (GLsizei i = 0; i < block.full.all; i += 3) {
                const SolidCorner* at = &batch.corners[static_cast<std::size_t>(block.full.first + i)];
                const float distance = Hit(at[0].place, at[1].place, at[2].place, origin, direction);
                // Each hit shortens the search, so blocks behind it drop out early.
                if (distance > 0 && distance < most)
                    most = distance;
            }
        }
    }
    return most;
}

std::vector<models::Lamp> StillWorld::Lamps() const {
    std::vector<models::Lamp> all;
    // The order is that of a hash map and may change when things come or go.
    for (const auto& [key, lamps] : lamps_)
        all.insert(all.end(), lamps.begin(), lamps.end());
    return all;
}

} // namespace picture
