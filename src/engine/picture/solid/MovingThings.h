#pragma once

#include "engine/picture/solid/Lens.h"
#include "engine/picture/solid/SolidVertices.h"

namespace picture {

class Outline;

/// What moves, is seen through or flies about: sent to the driver anew for each frame, once for all cameras.
class MovingThings {
public:
    enum class Kind { Solid, Translucent, ShadowOnly };
    struct Thing {
        Kind kind = Kind::Solid;
        int layer = 0;
        bool castsShadow = true;
        glm::vec3 middle{0};
        float radius = 0;
        const Outline* outline = nullptr;

        bool CastsInto(const Frustum& sunlit) const { return castsShadow && sunlit.Touches(middle, radius); }
    };

    void Clear();
    /// Everything that was appended to `Mesh` since the last thing.
    void Add(const Thing& thing);
    SolidMesh& Mesh() { return mesh_; }
    void Send();
    /// Calls with the ball around each thing that `DrawShadows` draws.
    template <class Call> void EachShadow(const Frustum& sunlit, Call call) const {
        for (const Range& range : ranges_)
            if (range.thing.CastsInto(sunlit))
                call(range.thing.middle, range.thing.radius);
    }

    void Draw(const Frustum& frustum, std::uint32_t mask, Kind kind) const;
    void DrawShadows(const Frustum& sunlit) const;
    void DrawOutlined(const Frustum& frustum, std::uint32_t mask, const Outline* outline) const;

private:
    struct Range {
        Thing thing;
        std::size_t first, count; ///< in `SolidMesh::indices`
    };
    template <class Wanted> void DrawWhere(const Wanted& wanted) const;

    VertexBuffer buffer_{solidLayout, sizeof(SolidVertex)};
    SolidMesh mesh_; ///< kept to save its memory
    std::vector<Range> ranges_;
};

} // namespace picture
