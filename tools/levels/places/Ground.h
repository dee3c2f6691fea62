#pragma once

#include "engine/models/Model.h"

#include <map>
#include <optional>

namespace levels {

using Way = std::vector<glm::vec3>; ///< its corners, with both ends

/// A box along the axes.
struct Bounds {
    glm::vec3 low{1e9f}, high{-1e9f};

    void Add(glm::vec3 point) { low = glm::min(low, point), high = glm::max(high, point); }
    static Bounds Of(const models::Face& face);
};

/// Where one can walk: on the colliders of a model that are tagged `Tag_Ground`, at any height and over
/// stairs, and around all that is drawn or solid between knee and head.
class Ground {
public:
    Ground(const models::Model& model, const Bounds& area);

    /// The point on the floor that lies about as high, when one can stand there.
    std::optional<glm::vec3> Floor(glm::vec3 point) const;
    /// Where one gets ashore from a deck: nothing when the floor lies as high, or too high.
    std::optional<glm::vec3> Shore(glm::vec3 deck) const;
    bool IsOpen(glm::vec3 from, glm::vec3 to) const; ///< the straight line
    /// The ends may lie a step or two inside of something, as seats do.
    std::optional<Way> Between(glm::vec3 from, glm::vec3 to) const;

private:
    /// A floor in a cell.
    struct Tile {
        glm::vec3 middle;
        float knee = 0; ///< the height from which on things are in the way
        int above = -1; ///< the next one of this cell
        int island = 0; ///< the same for all that can be reached from each other; -1: something stands here
    };

    glm::ivec2 CellOf(glm::vec3 point) const;
    int FirstIn(glm::ivec2 cell) const;
    int TileAt(glm::ivec2 cell, float height) const; ///< that is free; -1 without
    int TileNear(glm::vec3 point) const;
    template <class Call> void EachCell(const Bounds& bounds, Call call);
    template <class Call> void EachNeighbour(int tile, Call call) const;
    void Lay(const models::Collider& box);
    void MeasureKnees();
    void Block(const models::Collider& box);
    void Block(const models::Face& face);
    void FindIslands();
    Way Search(int start, int end) const;
    Way Tightened(const Way& way) const;

    glm::vec3 corner_;
    glm::ivec2 size_;
    std::vector<int> first_; ///< tile of each cell
    std::vector<Tile> tiles_;
    mutable std::map<std::pair<int, int>, Way> searched_;
};

} // namespace levels
