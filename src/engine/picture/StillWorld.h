#pragma once

#include "engine/picture/Lens.h"
#include "engine/picture/SolidCorners.h"

#include <list>
#include <span>
#include <unordered_map>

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
    /// has some. `pixelsAtOneMetre` 0 means that everywhere. Gives the number of triangles.
    std::size_t Draw(const Frustum& frustum, std::uint32_t mask, float pixelsAtOneMetre, Faces faces);
    /// Metres until a ray meets something of these layers that casts shadows, at most `most`.
    float HitDistance(glm::vec3 origin, glm::vec3 direction, std::uint32_t mask, float most) const;

    std::uint32_t Changes() const { return changes_; } ///< grows whenever something comes or goes
    std::vector<models::Lamp> Lamps() const;
    /// Calls with the three corners of each triangle that casts a shadow.
    template <class Call> void EachTriangle(Call call) const {
        for (const Batch& batch : batches_)
            for (const Block& block : batch.blocks)
                for (int i = 0; i < block.full.casting; i += 3) {
                    const SolidCorner* at = &batch.corners[static_cast<std::size_t>(block.full.first + i)];
                    call(at[0].place, at[1].place, at[2].place);
                }
    }

private:
    struct Range {
        GLint first = 0;
        GLsizei all = 0, casting = 0; ///< corners; those of faces that cast shadows come first
    };
    struct Block {
        int layer;
        Range full, far;
        glm::vec3 middle;
        float radius;
    };
    struct Batch {
        CornerBuffer buffer{solidLayout, sizeof(SolidCorner)};
        std::vector<SolidCorner> corners;
        std::vector<Block> blocks;
    };
    struct Piece {
        Batch* batch;
        std::size_t first, count;
    };
    struct Triangle;

    static void Cut(const Thing& thing, std::vector<Triangle>& triangles);
    void Build(std::span<const Thing> things, const std::vector<Triangle>& triangles);

    std::list<Batch> batches_;
    std::unordered_map<Key, std::vector<Piece>> pieces_;
    std::unordered_map<Key, std::vector<models::Lamp>> lamps_;
    std::uint32_t changes_ = 1;
};

} // namespace picture
