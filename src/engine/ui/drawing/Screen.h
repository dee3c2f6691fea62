#pragma once

#include "engine/ui/drawing/Canvas.h"

namespace picture {
class VertexBuffer;
class Program;
class FrameBuffer;
} // namespace picture

namespace ui {

/// Draws canvases with OpenGL 3.3: a window is one buffer, one texture and one program. What stands still for
/// a second frame is kept as a picture of the whole screen. Needs a current context.
class Screen {
public:
    Screen();
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    /// Over what the bound frame buffer shows. Returns the number of draw calls.
    int Draw(const Canvas& canvas, Atlas& atlas, glm::ivec2 pixels);

private:
    void Send(const Canvas& canvas, Atlas& atlas);
    int DrawCalls(const Canvas& canvas, glm::ivec2 pixels);
    void Keep(const Canvas& canvas, glm::ivec2 pixels);
    void DrawKept();
    void Use(unsigned texture, glm::vec2 texels, glm::ivec2 pixels, bool isSmooth);
    unsigned Page(int page);
    void ClearPages();

    std::unique_ptr<picture::Program> program_;
    std::unique_ptr<picture::VertexBuffer> vertices_, whole_; ///< of the canvas, and of the screen
    std::unique_ptr<picture::FrameBuffer> picture_;
    std::vector<unsigned> pages_; ///< of the atlas
    int generation_ = -1;         ///< of what they hold
    std::uint64_t sent_ = 0;      ///< version of the canvas in `vertices_`
    std::uint64_t kept_ = 0;      ///< and in `picture_`
    std::size_t room_ = 0;        ///< rectangles for which the indices reach
};

} // namespace ui
