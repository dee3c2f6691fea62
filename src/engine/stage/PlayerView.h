#pragma once

#include "engine/models/ModelLibrary.h"
#include "engine/picture/View.h"

namespace stage {

/// What the player sees from `eye`. `fieldOfView` is vertical, in degrees.
picture::View LookingAt(const picture::Light& light, glm::vec3 eye, glm::vec3 target, float fieldOfView);
/// The same through the scope, with sharp shadows around the target.
picture::View ThroughScope(const picture::Light& light, glm::vec3 eye, glm::vec3 target, float fieldOfView);
/// For a magnification; 8 shows 10 m at 150 m.
inline float FieldOfView(float magnification) { return 30 / magnification; }
/// Puts the rifle into the player's hands.
void HoldRifle(picture::View& view, models::ModelLibrary& library);

} // namespace stage
