/*
 * Tints, blurs and rims a finished canvas, one full-screen triangle per pass through Fill, with
 * the program and blend function that the calling method has set. Only the blur reads the picture
 * back, so it alone needs the two buffers.
 */
#include "engine/picture/overlays/CanvasImage.h"

#include "engine/picture/driver/Shaders.h"

namespace picture {

CanvasImage::CanvasImage()
    : shape_("fade", fullVertexShader, shapeFragmentShader),
      blur_("blur", fullVertexShader, blurFragmentShader),
      copy_("copy", fullVertexShader, copyFragmentShader),
      edge_("edge", fullVertexShader, edgeFragmentShader) {}

/// A triangle over the whole picture, mixed by its alpha.
void CanvasImage::Fill() const {
    // Both stay off afterwards; Painter::ApplyEffects turns them on again.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    nothing_.Draw(3);
    glDisable(GL_BLEND);
}

void CanvasImage::Multiply(glm::vec3 colour) {
    if (colour == glm::vec3(1))
        return;
    shape_.Use();
    shape_.Set("paint", glm::vec4(colour, 1));
    // Scales what is there by the paint: 0.8 under a paint of 0.5 becomes 0.4. Other passes count
    // on the usual blend function, hence the reset after the fill.
    glBlendFunc(GL_ZERO, GL_SRC_COLOR);
    Fill();
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void CanvasImage::PaintEdge(glm::vec3 colour, float strength) {
    if (strength <= 0)
        return;
    edge_.Use();
    edge_.Set("paint", colour);
    edge_.Set("strength", strength);
    Fill();
}

FrameBuffer& CanvasImage::Prepare(std::unique_ptr<FrameBuffer>& buffer, glm::ivec2 size) {
    if (!buffer || buffer->Size() != size)
        buffer = std::make_unique<FrameBuffer>(size);
    return *buffer;
}

void CanvasImage::BlurRadially(float strength, float mix, glm::vec2 middle, int downSampling) {
    if (strength <= 0 || mix <= 0)
        return;
    const FrameBuffer& whole = Prepare(whole_, Size());
    // A picture cannot be read while it is drawn to, so the blur reads a copy.
    canvas_->CopyTo(whole.Frame());
    // 1920 x 1080 with 2 halvings gives 480 x 270; no side falls below 1.
    const FrameBuffer& small =
        Prepare(small_, glm::max(Size() >> glm::ivec2(std::clamp(downSampling, 0, 8)), glm::ivec2(1)));
    small.Bind();
    whole.BindTexture(0);
    blur_.Use();
    blur_.Set("source", 0);
    blur_.Set("middle", middle);
    blur_.Set("strength", strength);
    Fill();
    canvas_->Bind();
    small.BindTexture(0);
    copy_.Use();
    copy_.Set("source", 0);
    copy_.Set("alpha", std::min(mix, 1.f));
    Fill();
}

} // namespace picture
