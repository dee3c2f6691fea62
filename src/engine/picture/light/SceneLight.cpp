/*
 * Lists the lights and lamps that are enabled at the moment, and holds the values of the chosen
 * time of day.
 */
#include "engine/picture/light/SceneLight.h"

#include "engine/picture/things/Active.h"

namespace picture {

FIELDS(SceneLight, time)
FIELDS(Lamp, reach)

void SceneLight::OnCreated() { SetTime(std::string(time)); }
void SceneLight::OnEnabled() { Active<SceneLight>::Add(*this); }
void SceneLight::OnDisabled() { Active<SceneLight>::Remove(*this); }

void SceneLight::SetTime(std::string_view name) {
    // Throws for an unknown name before anything has changed. It also replaces what SetFog has
    // set.
    light_ = Light::Of(name);
    time = name;
}

void SceneLight::SetFog(glm::vec3 colour, float start, float end) {
    light_.horizon = colour;
    light_.hazeStart = start;
    // From 20 to 100 this gives 40. An end at or before the start gives 0.05, so the distance
    // stays above 0.
    light_.hazeDistance = std::max(end - start, 0.1f) / 2; // nothing is left to see at twice the distance
    light_.hazeMost = 1;
}

void Lamp::OnEnabled() { Active<Lamp>::Add(*this); }
void Lamp::OnDisabled() { Active<Lamp>::Remove(*this); }

} // namespace picture
