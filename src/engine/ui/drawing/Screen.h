#pragma once

#include "engine/ui/drawing/Canvas.h"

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
    void Send(const Canvas& canvas, Atlas& atlas, glm::ivec2 pixels);
    int DrawCalls(const Canvas& canvas, glm::ivec2 pixels);
    void Keep(const Canvas& canvas, glm::ivec2 pixels);
    void Use(unsigned texture, glm::vec2 texels, glm::ivec2 pixels);
    unsigned Page(int page);

    unsigned program_ = 0, array_ = 0, vertices_ = 0, indices_ = 0;
    std::vector<unsigned> pages_; ///< of the atlas
    int scale_ = 0;
    std::uint64_t sent_ = 0; ///< version of the canvas in the buffer
    std::uint64_t kept_ = 0; ///< and in the picture
    unsigned picture_ = 0, target_ = 0;
    std::size_t room_ = 0; ///< rectangles the index buffer reaches
};

} // namespace ui
