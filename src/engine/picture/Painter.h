#pragma once

#include "engine/picture/CanvasImage.h"
#include "engine/picture/Light.h"
#include "engine/picture/Quality.h"
#include "engine/picture/SceneReader.h"
#include "engine/picture/solid/LampLight.h"
#include "engine/picture/solid/Shadows.h"

namespace picture {

struct DrawingCost {
    int drawCalls = 0;
    std::size_t triangles = 0; ///< sent to the driver, shadows included
};

/// Draws views over each other into a canvas.
class Painter {
public:
    explicit Painter(const Quality& quality);
    void SetQuality(const Quality& quality);

    SceneReader scene;
    DrawingCost cost;

    /// `main` is where shadows are sharp; null draws none.
    void Begin(std::span<const View> views, const View* main, const Light& light, double now);
    /// The same for one object in the interface.
    void Begin(const SceneObject& object, const View& view, double now);
    /// Sorted by depth, the lowest first.
    void Draw(std::span<const View> views, const Canvas& canvas);

private:
    using Kind = MovingThings::Kind;
    /// Part of the depth buffer that belongs to one view, 0 to 1.
    struct Slice {
        double from, to;
    };

    void DrawRun(std::span<const View> views, const Canvas& canvas);
    static std::vector<Slice> Share(std::span<const View> views);
    const Program& Prepare(const View& view) const;
    void DrawSolid(const View& view);
    void DrawFlying(const View& view);
    void DrawOutlines(const View& view);
    void DrawOutline(const View& view, const Outline& outline);
    void DrawSky(const View& view);
    void DrawScope(const View& view);
    void ApplyEffects(const View& view, const Canvas& canvas);
    void UpdateLamps();
    void Count(std::size_t triangles);

    Quality quality_;
    Light light_;
    bool hasShadows_ = false;
    float time_ = 0;
    std::optional<Shadows> shadows_;
    LampTexture lampTexture_;
    glm::vec2 lampCorner_{0};
    float lampArea_ = 1;
    std::uint32_t lampChanges_ = 0;
    std::array<Program, 4> solid_; ///< with lamps: + 1, with shadows: + 2
    Program shape_, sky_, ink_;
    CornerBuffer scope_;
    std::size_t scopeCorners_ = 0;
    CanvasImage image_;
};

} // namespace picture
