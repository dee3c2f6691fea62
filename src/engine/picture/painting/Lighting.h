#pragma once

#include "engine/picture/light/Light.h"
#include "engine/picture/painting/Quality.h"
#include "engine/picture/solid/LampLight.h"
#include "engine/picture/solid/Shadows.h"

namespace picture {

struct View;

/// Sun, shadows, lamps and haze of the frame, and the programs that draw solid things in them.
class Lighting {
public:
    Lighting();
    void SetQuality(const Quality& quality);

    /// First in each frame. `main` is where shadows are sharp; null draws none.
    void Begin(const Light& light, const View* main, const StillWorld& still, double now);
    /// What casts shadows has to touch one of these; there are none without shadows.
    std::span<const Frustum> Sunlit() const {
        return hasShadows_ ? shadows_->Sunlit() : std::span<const Frustum>();
    }
    /// Then, with all things gathered, works out where it is light. `shape` draws plain shapes.
    void Cast(StillWorld& still, const MovingThings& moving, const Program& shape);

    /// The program for solid things in this light, ready to draw a view.
    const Program& Use(const View& view) const;
    const Light& Shown() const { return light_; }

private:
    bool HasLamps() const { return light_.lamps != glm::vec3(0); }
    void LightLamps(const StillWorld& still, Changes changes);
    void UseLamps(const Program& program) const;

    Light light_;
    float time_ = 0;
    bool hasShadows_ = false, isSoft_ = true;
    std::uint32_t castingLayers_ = 0;
    std::optional<Shadows> shadows_;
    LampTexture lampTexture_;
    std::optional<LampLight> lampMap_; ///< while lamps are on
    std::array<Program, 4> programs_;  ///< with lamps: + 1, with shadows: + 2
};

} // namespace picture
