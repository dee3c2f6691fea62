#pragma once

#include "engine/picture/overlays/CanvasImage.h"
#include "engine/picture/overlays/Reticle.h"
#include "engine/picture/painting/Lighting.h"
#include "engine/picture/painting/SceneReader.h"

namespace picture {

/// Draws views over each other into a canvas.
class Painter {
public:
    explicit Painter(const Quality& quality);
    void SetQuality(const Quality& quality);

    /// Drivers finish a program when they first draw with it, which takes as long as several frames. Done
    /// ahead, no window has to wait for its first model.
    void Rehearse(const Canvas& canvas);

    SceneReader scene;

    /// `main` is where shadows are sharp; null draws none.
    void Begin(std::span<const View> views, const View* main, const Light& light, double now);
    /// The same for one object in the interface.
    void Begin(const SceneObject& object, const View& view, double now);
    /// Sorted by depth, the lowest first.
    void Draw(std::span<const View> views, const Canvas& canvas);

private:
    void Wipe(const View* first, const Canvas& canvas) const;
    void DrawRun(std::span<const View> views, const Canvas& canvas);
    void DrawSolid(const View& view);
    void DrawFlying(const View& view);
    void DrawSky(const View& view);
    void ApplyEffects(const View& view, const Canvas& canvas);

    float viewDistance_ = 1;
    Lighting lighting_;
    Program shape_, sky_;
    VertexBuffer nothing_{{}, 0};
    Reticle reticle_;
    CanvasImage image_;
};

} // namespace picture
