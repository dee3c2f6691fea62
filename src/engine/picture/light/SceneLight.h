#pragma once

#include "engine/picture/light/Light.h"
#include "engine/world/Component.h"

namespace picture {

/// Time of day and weather of the scene. The one that was switched on last counts; without any it is noon.
class SceneLight : public Component {
public:
    std::string time = "noon"; ///< one of `content/effects/lights.json`: noon, dusk, night, snow

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

    void SetTime(std::string_view name); ///< throws std::invalid_argument when there is no such time
    /// Replaces the haze: nothing up to `start` metres, everything from `end` on.
    void SetFog(glm::vec3 colour, float start, float end);
    const Light& Shown() const { return light_; }

private:
    Light light_;
};

/// Lights the ground below it while lamps are on. Most lamps need none: models bring theirs along.
class Lamp : public Component {
public:
    float reach = 8; ///< metres on the ground

    void OnEnabled() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;
};

} // namespace picture
