/*
 * Turns separate triangles into an indexed mesh whose faces share vertices even where their looks
 * differ. Corners at one place on one bone first become a single point. Then each face in turn
 * takes one vertex as its leader, which names the face whose look it carries, and finds or creates
 * the other two at its remaining points. The points must be complete before that, because the
 * lists of vertices per point are sized once, at the start.
 */
#include "engine/models/SharedVertices.h"

#include "engine/models/Model.h"

#include <algorithm>
#include <map>
#include <tuple>
#include <utility>

namespace models {

namespace {

// Places are compared exactly: corners a hair apart stay two points, and so do equal places that
// follow different bones.
void SharePoints(Model& model) {
    std::map<std::tuple<float, float, float, std::uint8_t>, std::uint32_t> known;
    for (Face& face : model.faces) {
        for (std::size_t c = 0; c < 3; ++c) {
            const glm::vec3& at = face.vertices[c];
            const auto [point, isNew] = known.try_emplace({at.x, at.y, at.z, face.bones[c]},
                                                          static_cast<std::uint32_t>(model.points.size()));
            if (isNew)
                model.points.push_back({at, face.bones[c]});
            face.points[c] = point->second;
        }
    }
}

// A vertex leads faces of one look only, but faces of other looks may follow it if they move
// alike. `leads_` grows in step with the vertices of the model, so that list must be empty at the
// start.
class Sharing {
public:
    explicit Sharing(Model& model) : model_(model), atPoint_(model.points.size()) {}

    void Add(std::uint32_t face) {
        const auto [last, leader] = Leader(face);
        // A vertex made for a follower names the face it was made for. Its first leader may
        // replace that, as both move alike and the earlier followers still fit.
        if (!leads_[leader])
            model_.vertices[leader].face = face;
        leads_[leader] = true;
        const std::array<std::uint32_t, 3>& points = model_.faces[face].points;
        const std::uint32_t first = Follower(points[(last + 1) % 3], face);
        // The leader goes last and the others keep their cyclic order, so the winding stays:
        // points 0, 2, 3 led by the middle one become 3, 0, 2.
        model_.triangles.push_back({first, Follower(points[(last + 2) % 3], face), leader});
    }

private:
    /// Surfaces that move or fade in their own way cannot share vertices with others.
    bool MovesLike(std::uint32_t vertex, std::uint32_t face) const {
        const Surface a = model_.faces[model_.vertices[vertex].face].surface, b = model_.faces[face].surface;
        const auto isOwn = [](Surface s) { return s == Surface::Glowing || s == Surface::Flowing; };
        return a == b || (!isOwn(a) && !isOwn(b));
    }
    // For normals of length 1 the limit lets through about 0.8 degrees, so nearly flat neighbours
    // share a leader.
    bool LooksLike(std::uint32_t vertex, std::uint32_t face) const {
        const Face &a = model_.faces[model_.vertices[vertex].face], &b = model_.faces[face];
        return leads_[vertex] && a.surface == b.surface && a.colour == b.colour &&
               glm::dot(a.normal, b.normal) > 0.9999f;
    }
    bool CanLead(std::uint32_t vertex, std::uint32_t face) const {
        return !leads_[vertex] && MovesLike(vertex, face);
    }

    /// One of its three points, and the vertex there that gives the face its look: best one that has it
    /// already.
    std::pair<std::size_t, std::uint32_t> Leader(std::uint32_t face) {
        const std::array<std::uint32_t, 3>& points = model_.faces[face].points;
        for (const auto fits : {&Sharing::LooksLike, &Sharing::CanLead}) {
            for (std::size_t c = 0; c < 3; ++c)
                for (const std::uint32_t vertex : atPoint_[points[c]])
                    if ((this->*fits)(vertex, face))
                        return {c, vertex};
        }
        return {2, Create(points[2], face)};
    }
    std::uint32_t Follower(std::uint32_t point, std::uint32_t face) {
        const std::vector<std::uint32_t>& here = atPoint_[point];
        const auto found = std::ranges::find_if(here, [&](auto vertex) { return MovesLike(vertex, face); });
        return found == here.end() ? Create(point, face) : *found;
    }
    std::uint32_t Create(std::uint32_t point, std::uint32_t face) {
        const auto vertex = static_cast<std::uint32_t>(model_.vertices.size());
        model_.vertices.push_back({point, face});
        leads_.push_back(false);
        atPoint_[point].push_back(vertex);
        return vertex;
    }

    Model& model_;
    std::vector<std::vector<std::uint32_t>> atPoint_; ///< Its vertices.
    std::vector<bool> leads_;                         ///< Whether a triangle takes its look from this vertex.
};

} // namespace

void ShareVertices(Model& model) {
    SharePoints(model);
    Sharing sharing(model);
    for (std::uint32_t face = 0; face < model.faces.size(); ++face)
        sharing.Add(face);
}

} // namespace models
