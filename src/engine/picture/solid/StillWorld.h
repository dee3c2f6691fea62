#pragma once

#include "engine/picture/solid/Changes.h"
#include "engine/picture/solid/SolidVertices.h"

#include <list>
#include <map>
#include <span>
#include <unordered_map>
#include <utility>

namespace picture {

/// What stands still: sent to the driver once, cut into blocks of ground that are left out when nobody sees
/// them.
class StillWorld {
public:
    using Key = const void*; ///< of who shows a thing
    struct Thing {
        Key key;
        const models::Model* model;
        glm::mat4 where;
        Tint tint;
        int layer;
        bool castsShadow;
    };
    enum class Faces { All, CastingShadows };

    void Add(std::span<const Thing> things);
    void Remove(Key key);

    /// Draws the layers of `mask`. Where a metre is smaller than some pixels, only the coarse faces of what
    /// has some. `pixelsAtOneMetre` 0 means that everywhere.
    void Draw(const Frustum& frustum, std::uint32_t mask, float pixelsAtOneMetre, Faces faces);
    /// Metres until a ray meets something of these layers, at most `most`.
    float HitDistance(glm::vec3 origin, glm::vec3 direction, std::uint32_t mask, float most) const;

    Changes TakeChanges() { return std::exchange(changes_, {}); } ///< since they were last taken
    std::vector<models::Lamp> Lamps() const;
    /// Calls with the three vertices of each triangle that casts a shadow, in the blocks that touch `near`.
    template <class Call> void EachTriangle(const Box& near, Call call) const {
        for (const Batch& batch : batches_)
            for (const Block& block : batch.blocks)
                if (block.box.Touches(near))
                    for (const Range* range : {&block.near, &block.always})
                        for (std::size_t i = range->first; i < range->first + range->casting; i += 3)
                            call(batch.PlaceOf(i), batch.PlaceOf(i + 1), batch.PlaceOf(i + 2));
    }

private:
    /// When a triangle is drawn: models with a version for far away show one or the other.
    enum class Distance { Near, Always, Far };
    /// Counted in vertices. Triangles that cast shadows come first.
    struct Range {
        std::size_t first = 0, all = 0, casting = 0;
    };
    struct Block {
        int layer;
        Range near, always, far; ///< one after the other
        Box box;
    };
    struct Batch {
        VertexBuffer buffer{solidLayout, sizeof(SolidVertex)};
        SolidMesh mesh;
        std::vector<Block> blocks;
        std::size_t pieces = 0; ///< that are left

        glm::vec3 PlaceOf(std::size_t i) const { return mesh.vertices[mesh.indices[i]].place; }
    };
    struct Piece {
        Batch* batch;
        std::size_t first, count;
    };
    struct Lot;
    struct Triangle;
    using Lots = std::map<Lot, std::vector<Triangle>>;
    class Builder;

    static void Cut(const Thing& thing, std::size_t index, SolidMesh& mesh, Lots& lots);

    static Box BoxOf(std::span<const Piece> pieces);

    std::list<Batch> batches_;
    std::unordered_map<Key, std::vector<Piece>> pieces_;
    std::unordered_map<Key, std::vector<models::Lamp>> lamps_;
    Changes changes_;
};

} // namespace picture
