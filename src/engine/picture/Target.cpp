/*
 * Keeps pictures that are drawn outside the window and reads finished ones back as rows from the
 * top. A Target has no frame buffer until Prepare makes one for a renderer, and TextureId stays 0
 * until then and once that renderer is gone. Both reading methods ask TextureId first, so they
 * answer with zeros instead of touching the driver. Drawing goes through the current renderer and
 * does nothing without one.
 */
#include "engine/picture/Target.h"

#include "engine/picture/Renderer.h"
#include "engine/picture/driver/GlObjects.h"
#include "engine/picture/driver/Passes.h"

#include <stb_image_write.h>

namespace picture {

namespace {

glm::ivec2 screenSize{1280, 720};

// Row 0 of OpenGL is the lowest, so rows are fetched one at a time in reverse: with a height of
// 720, y = 0 reads row 719.
Pixels ReadFrame(GLuint frame, glm::ivec2 size) {
    Pixels pixels{size, std::vector<std::uint8_t>(static_cast<std::size_t>(size.x * size.y * 3))};
    BindFrame(GL_READ_FRAMEBUFFER, frame);
    // Rows of three-byte pixels need not end on a multiple of four. With the default alignment a
    // width of 5 would take 16 bytes a row instead of 15, and the last row would run past the
    // vector.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    const std::size_t row = static_cast<std::size_t>(size.x) * 3;
    for (int y = 0; y < size.y; ++y)
        glReadPixels(0, size.y - 1 - y, size.x, 1, GL_RGB, GL_UNSIGNED_BYTE,
                     &pixels.rgb[static_cast<std::size_t>(y) * row]);
    BindFrame(GL_READ_FRAMEBUFFER, 0);
    return pixels;
}

} // namespace

Pixels ReadScreen() { return ReadFrame(0, screenSize); }
glm::ivec2 ScreenSize() { return screenSize; }
void SetScreenSize(glm::ivec2 pixels) { screenSize = glm::max(pixels, glm::ivec2(1)); }

Target::Target(glm::ivec2 pixels) : size_(glm::max(pixels, glm::ivec2(1))) {}

Target::~Target() {
    // The names in the buffer belong to its renderer's driver, so without that renderer the buffer
    // is abandoned before its destructor runs.
    if (buffer_ && !renderer_)
        buffer_->Abandon();
}

unsigned Target::TextureId() const { return buffer_ && renderer_ ? buffer_->Id() : 0; }

unsigned Target::Prepare(Renderer& renderer) {
    // A buffer of another renderer cannot be used here. It is replaced by a new one of the same
    // size, and what was drawn in it is lost.
    if (renderer_.Get() != &renderer) {
        if (buffer_)
            buffer_->Abandon();
        buffer_ = std::make_unique<FrameBuffer>(size_);
        renderer_ = &renderer;
    }
    return buffer_->Frame();
}

void Target::Draw(std::vector<const Camera*> cameras) {
    // Nulls go first, so that a list of nothing else counts as empty and leaves the earlier
    // picture alone.
    std::erase(cameras, nullptr);
    if (Renderer* const renderer = Renderer::Current(); renderer && !cameras.empty())
        renderer->DrawPhoto(std::move(cameras), *this);
}

Pixels Target::Read() const {
    if (TextureId())
        return ReadFrame(buffer_->Frame(), size_);
    return {size_, std::vector<std::uint8_t>(static_cast<std::size_t>(size_.x * size_.y * 3))};
}

std::vector<std::uint32_t> Target::ReadWithAlpha() const {
    std::vector<std::uint32_t> pixels(static_cast<std::size_t>(size_.x * size_.y));
    if (!TextureId())
        return pixels;
    BindFrame(GL_READ_FRAMEBUFFER, buffer_->Frame());
    // The bytes B, G, R, A form 0xAARRGGBB when a little-endian machine reads them as one number.
    glReadPixels(0, 0, size_.x, size_.y, GL_BGRA, GL_UNSIGNED_BYTE, pixels.data());
    BindFrame(GL_READ_FRAMEBUFFER, 0);
    const auto row = [&](int y) { return pixels.begin() + static_cast<std::ptrdiff_t>(y) * size_.x; };
    // Turns the picture upside down in place. Of 5 rows, 0 changes with 4 and 1 with 3, and the
    // middle one stays.
    for (int y = 0; y < size_.y / 2; ++y)
        std::swap_ranges(row(y), row(y + 1), row(size_.y - 1 - y));
    return pixels;
}

std::vector<std::uint8_t> Pixels::Png() const {
    std::vector<std::uint8_t> file;
    // The PNG writer hands over its output in pieces, which are added to the end of `file` through
    // the untyped pointer.
    const auto append = [](void* to, void* bytes, int count) {
        const auto* from = static_cast<const std::uint8_t*>(bytes);
        static_cast<std::vector<std::uint8_t>*>(to)->insert(
            static_cast<std::vector<std::uint8_t>*>(to)->end(), from, from + count);
    };
    stbi_write_png_to_func(append, &file, size.x, size.y, 3, rgb.data(), size.x * 3);
    return file;
}

void DrawObject(const SceneObject& object, Target& target, const ObjectView& view) {
    if (Renderer* const renderer = Renderer::Current())
        renderer->Draw(object, target, view);
}

} // namespace picture
