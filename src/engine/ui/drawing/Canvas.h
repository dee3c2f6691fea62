#pragma once

#include "engine/ui/drawing/Atlas.h"
#include "engine/ui/drawing/Frame.h"

#include <array>
#include <span>

namespace ui {

/// Collects rectangles of the atlas into as few draw calls as their order allows. Keeps them until the next
/// Begin, so a window that stands still costs nothing but its draw calls.
class Canvas {
public:
    struct Vertex {
        float x, y, w;
        std::uint16_t u, v; ///< quarters of an atlas pixel
        std::uint32_t colour;
        float grey;
    };
    struct Call {
        Rect clip;
        std::size_t first, end; ///< vertices, four to a rectangle
        int page = 0;
        unsigned texture = 0; ///< another picture than the atlas
    };

    void Begin(glm::vec2 pixels);
    /// A rectangle in points. At rest its edges lie on whole pixels; those of a turned one are softened.
    void Add(const Frame& frame, Rect place, const Region& region, Colour colour);
    /// The part of it that a hand sweeps clockwise from the top; `share` 1 is all of it.
    void AddSector(const Frame& frame, Rect place, const Region& region, Colour colour, float share);
    /// A sign of the font with its pen at `point`. `shift` and `region` are pixels at rest.
    void AddSign(const Frame& frame, glm::vec2 point, glm::vec2 shift, const Region& region, Colour colour);
    /// All of a texture of OpenGL, whose first row is the lowest.
    void AddTexture(const Frame& frame, Rect place, unsigned texture);
    /// Until Unclip nothing shows outside this rectangle.
    void Clip(const Frame& frame, glm::vec2 size);
    void Unclip();

    std::uint64_t Version() const { return version_; } ///< another number after every Begin of any canvas
    /// Nothing is turned or scaled: every pixel of the atlas meets one of the screen.
    bool IsAtRest() const { return isAtRest_; }
    bool HasTextures() const { return hasTextures_; }
    std::span<const Vertex> Vertices() const { return vertices_; }
    std::span<const Call> Calls() const { return calls_; }

private:
    struct Corner {
        glm::vec3 at; ///< pixels, and the distance from the eye
        glm::vec2 texel;
    };
    using Corners = std::array<Corner, 4>;
    static Corners CornersOf(const Frame& frame, Rect place, const Region& region);
    void Put(const Frame& frame, const Corners& corners, Colour colour);
    void Soften(const Frame& frame, const Corners& corners, Colour colour);
    void Use(const Region& region);
    void Cut(int page, unsigned texture = 0);

    std::vector<Vertex> vertices_;
    std::vector<Call> calls_;
    std::vector<Rect> clips_;
    std::uint64_t version_ = 0;
    bool isAtRest_ = true, hasTextures_ = false;
};

} // namespace ui
