#pragma once

#include "engine/picture/Camera.h"
#include "engine/picture/SolidCorners.h"

namespace picture {

/// What stands still: sent to the driver once, cut into blocks of ground that are left out when nobody sees
/// them.
class StillWorld {
public:
    enum class Faces { All, CastingShadows };

    StillWorld();

    void Fill(const models::Model& world);
    /// Gives the number of triangles that were sent.
    std::size_t Draw(const Frustum& frustum, Faces faces);

private:
    struct Block {
        GLint first;
        GLsizei all, casting; ///< Corners; those of faces that cast shadows come first.
        glm::vec3 middle;
        float radius;
    };

    CornerBuffer corners_;
    std::vector<Block> blocks_;
};

} // namespace picture
