#pragma once

#include "engine/base/Ref.h"

#include <glm/glm.hpp>

#include <cstdint>
#include <memory>
#include <vector>

class SceneObject;

namespace picture {

class Camera;
class Renderer;
class FrameBuffer;

/// Of the window's picture, in pixels. Without a window it is what a test sets; 1280 x 720 at first.
glm::ivec2 ScreenSize();
void SetScreenSize(glm::ivec2 pixels);

/// A finished picture, row by row from the top.
struct Pixels {
    glm::ivec2 size{0};
    std::vector<std::uint8_t> rgb;

    std::vector<std::uint8_t> Png() const;
};

/// The window's picture as it was drawn last, the interface included. Before the window shows it.
Pixels ReadScreen();

/// A picture that cameras draw into, for the interface to show and the game to keep. `camera.target = target`
/// draws it anew in each frame, `target->Draw({&sky, &player})` once: a photo. Without a graphics card it has
/// no texture and stays black.
class Target {
public:
    explicit Target(glm::ivec2 pixels);
    ~Target();
    Target(const Target&) = delete;
    Target& operator=(const Target&) = delete;

    /// At once, in order of their depth, whether they are enabled or not. Null ones are left out.
    void Draw(std::vector<const Camera*> cameras);

    glm::ivec2 Size() const { return size_; }
    /// Of OpenGL: RGBA, its first row is the lowest, alpha is 0 where nothing was drawn and the colours are
    /// multiplied by it (blend with GL_ONE, GL_ONE_MINUS_SRC_ALPHA). 0 when there is none.
    unsigned TextureId() const;
    Pixels Read() const; ///< waits for the graphics card
    /// The same as 0xAARRGGBB, the colours multiplied by alpha.
    std::vector<std::uint32_t> ReadWithAlpha() const;

private:
    friend class Renderer;

    unsigned Prepare(Renderer& renderer); ///< its frame buffer

    glm::ivec2 size_;
    std::unique_ptr<FrameBuffer> buffer_; ///< from the first drawing on
    Ref<Renderer> renderer_;              ///< whose driver holds the texture
};

/// How objects look that stand in a window of the interface.
struct ObjectView {
    float height = 2;       ///< metres that fit between the lower and the upper edge, at the origin
    float fieldOfView = 20; ///< degrees; 0 draws without perspective
};

/// Draws `object` and everything below it, lit as in a studio, over nothing. The origin of its parent is the
/// middle of the picture, and the eye looks along +z. Keep the object on a layer that no camera draws. Leaves
/// the window's frame buffer bound.
void DrawObject(const SceneObject& object, Target& target, const ObjectView& view = {});

} // namespace picture
