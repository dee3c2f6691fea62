#include "engine/picture/StillWorld.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace picture {

namespace {

constexpr float blockSize = 32; ///< Metres: edge of the ground that one block covers.
constexpr float farAway = 300;  ///< Metres from the origin: behind it blocks are larger.

} // namespace

StillWorld::StillWorld() : corners_(solidLayout, sizeof(SolidCorner)) {}

void StillWorld::Fill(const models::Model& world) {
    std::map<std::tuple<float, float, float>, std::vector<const models::Face*>> cells;
    for (const models::Face& face : world.faces) {
        const glm::vec3 middle = (face.corners[0] + face.corners[1] + face.corners[2]) / 3.f;
        const float size = glm::length(glm::vec2(middle.x, middle.z)) < farAway ? blockSize : blockSize * 16;
        cells[{size, std::floor(middle.x / size), std::floor(middle.z / size)}].push_back(&face);
    }
    std::vector<SolidCorner> corners;
    blocks_.clear();
    for (const auto& [cell, faces] : cells) {
        models::Model part;
        glm::vec3 low(1e9f), high(-1e9f);
        for (const models::Face* face : faces) {
            part.faces.push_back(*face);
            for (const glm::vec3& corner : face->corners)
                low = glm::min(low, corner), high = glm::max(high, corner);
        }
        const auto flat = std::stable_partition(part.faces.begin(), part.faces.end(),
                                                [](const models::Face& face) { return face.shadow; });
        const auto all = static_cast<GLsizei>(part.faces.size() * 3),
                   casting = static_cast<GLsizei>((flat - part.faces.begin()) * 3);
        blocks_.push_back({static_cast<GLint>(corners.size()), all, casting, (low + high) / 2.f,
                           glm::distance(low, high) / 2});
        AppendCorners(part, glm::mat4(1), {}, corners);
    }
    corners_.Fill(corners.data(), corners.size(), GL_STATIC_DRAW);
}

std::size_t StillWorld::Draw(const Frustum& frustum, Faces faces) {
    // Near ones first: what they hide costs nothing.
    std::ranges::sort(blocks_, {}, [&](const Block& block) { return frustum.Depth(block.middle); });
    std::vector<GLint> firsts;
    std::vector<GLsizei> counts;
    std::size_t corners = 0;
    for (const Block& block : blocks_) {
        const GLsizei count = faces == Faces::All ? block.all : block.casting;
        // The driver forgets everything behind an empty entry.
        if (count == 0 || !frustum.Touches(block.middle, block.radius))
            continue;
        firsts.push_back(block.first);
        counts.push_back(count);
        corners += static_cast<std::size_t>(count);
    }
    corners_.Bind();
    glMultiDrawArrays(GL_TRIANGLES, firsts.data(), counts.data(), static_cast<GLsizei>(firsts.size()));
    return corners / 3;
}

} // namespace picture
