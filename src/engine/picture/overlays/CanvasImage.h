/*
 * Offers full-screen effects on the canvas last given to Begin, with buffers that are made anew
 * only when their size changes.
 */
#pragma once

#include "engine/picture/driver/GlObjects.h"
#include "engine/picture/overlays/ImageEffect.h"

#include <memory>

namespace picture {

/// Full-screen effects on a canvas. Keeps its buffers for the next frame.
class CanvasImage : public Image {
public:
    CanvasImage();

    // Has to come before Size and BlurRadially, which follow this pointer; the canvas must outlive
    // their use.
    void Begin(const Canvas& canvas) { canvas_ = &canvas; }

    glm::ivec2 Size() const override { return canvas_->Size(); }
    void Multiply(glm::vec3 colour) override;
    void BlurRadially(float strength, float mix, glm::vec2 middle, int downSampling) override;
    void PaintEdge(glm::vec3 colour, float strength) override;

private:
    static FrameBuffer& Prepare(std::unique_ptr<FrameBuffer>& buffer, glm::ivec2 size);
    void Fill() const;

    const Canvas* canvas_ = nullptr;
    Program shape_, blur_, copy_, edge_;
    // Without attributes or data: the vertices drawn from it have nothing but their number.
    VertexBuffer nothing_{{}, 0};
    std::unique_ptr<FrameBuffer> whole_, small_;
};

} // namespace picture
