#pragma once

#include "engine/base/Ref.h"
#include "engine/picture/Target.h"
#include "engine/picture/painting/Quality.h"

#include <functional>
#include <memory>
#include <span>

class World;

namespace picture {

class Camera;
class Canvas;
class Painter;
class FrameBuffer;

/// Draws all active cameras once a frame into the window, whenever `World::draw` is raised. The interface
/// draws over it. Without one the game runs on unseen.
class Renderer : public Referable {
public:
    /// Needs the OpenGL 3.3 context of the window to be current from here to its end. `windowSize` answers
    /// the pixels of the window in each frame; without it `SetScreenSize` says how many there are:
    ///     Renderer renderer(world, Quality::Levels().at(4), [&window] { return window.Pixels(); });
    explicit Renderer(World& world, const Quality& quality = {}, std::function<glm::ivec2()> windowSize = {});
    ~Renderer() override;
    static Renderer* Current(); ///< null when there is none

    /// Whether something opaque will cover the window in this frame: then cameras draw into their targets
    /// alone.
    std::function<bool()> isHidden;

    void Draw();
    void SetQuality(const Quality& quality);
    const Quality& GetQuality() const { return quality_; }

    // Of the last frame.
    int DrawCalls() const;
    std::size_t Triangles() const;                     ///< sent to the driver, shadows included
    int CanvasesMade() const { return canvasesMade_; } ///< ever

private:
    friend class Target;
    friend void DrawObject(const SceneObject& object, Target& target, const ObjectView& view);

    void Rehearse();
    void DrawPhoto(std::vector<const Camera*> cameras, Target& target);
    void Draw(std::vector<const Camera*> cameras, Target* target);
    void Draw(const SceneObject& object, Target& target, const ObjectView& view);
    float WorldScale(std::span<const Camera* const> cameras) const;
    const Canvas& CanvasOf(glm::ivec2 size);
    void CopyTo(const Canvas& canvas, Target* target);

    World& world_;
    Quality quality_;
    std::function<glm::ivec2()> windowSize_;
    bool isSoftware_; ///< the processor draws
    std::unique_ptr<Painter> painter_;
    std::unique_ptr<Canvas> canvas_;     ///< for one picture after the other
    std::unique_ptr<FrameBuffer> whole_; ///< of a world that is drawn smaller than the window
    int drawCalls_ = 0, canvasesMade_ = 0;
    std::size_t triangles_ = 0;
};

} // namespace picture
