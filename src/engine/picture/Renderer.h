#pragma once

#include "engine/picture/MovingThings.h"
#include "engine/picture/StillWorld.h"

namespace picture {

/// What a player may turn off on a computer without a graphics card.
struct Quality {
    bool smoothEdges = true;
    bool softShadows = true;
};

struct DrawingCost {
    int drawCalls = 0;
    std::size_t triangles = 0; ///< Sent to the driver, shadow included.
};

class Renderer {
public:
    /// Needs a current OpenGL 3.3 context.
    Renderer(int width, int height, Quality quality);

    /// What stands still: sent to the driver once. Replaces the world before it.
    void SetWorld(const models::Model& world);
    void Draw(const View& view);
    /// Copies what was drawn since the last call to the frame buffer, 0 being the window.
    void Present(GLuint frameBuffer = 0);

    const DrawingCost& Cost() const { return cost_; } ///< Since the last Present().

private:
    glm::mat4 SunView(const View& view) const;
    void BeginPicture(glm::ivec4 area, bool throughScope);
    void DrawShadows(const glm::mat4& toShadow, const Frustum& sunlit);
    void DrawSolid(const View& view, const glm::mat4& toScreen, const glm::mat4& toShadow,
                   const Frustum& seen, float aspect);
    void DrawOutline(const glm::mat4& toScreen, glm::ivec2 pixels);
    void DrawSky(const View& view, const glm::mat4& toScreen);
    void DrawScope(glm::ivec4 area, float aspect);
    void DrawWorld(const Frustum& frustum, StillWorld::Faces faces);
    void DrawMoving(MovingThings::Range range);
    void Count(std::size_t corners);

    int width_, height_;
    Canvas canvas_;
    ShadowMap shadowMap_;
    LampMap lampMap_;
    Program solid_, solidWithLamps_, shape_, sky_, ink_;
    StillWorld world_;
    MovingThings moving_;
    CornerBuffer overlay_;
    std::size_t overlayCorners_ = 0;
    DrawingCost cost_;
    bool empty_ = true; ///< Nothing drawn since the last Present().
};

} // namespace picture
