#include "engine/picture/Camera.h"

#include "engine/picture/Target.h"
#include "engine/picture/things/Active.h"
#include "engine/world/SmoothMotion.h"

#include <glm/gtc/matrix_transform.hpp>

namespace picture {

namespace {

/// As a view narrows to a few degrees, what lies just before the eye would fill it with one colour, while far
/// things need all of the depth buffer.
float NearestFor(const Camera& camera) {
    const float half = std::tan(glm::radians(camera.fieldOfView) / 2);
    return std::clamp(0.015f / (half * half), camera.nearest, camera.farthest / 2);
}

} // namespace

FIELDS(Camera, fieldOfView, depth, mask, sees, clear, background, nearest, farthest)

void Camera::OnCreated() {
    if (sees.empty())
        return;
    mask = 0;
    for (const std::string& layer : sees)
        mask |= layers::Mask({layer});
}

void Camera::OnEnabled() { Active<Camera>::Add(*this); }
void Camera::OnDisabled() { Active<Camera>::Remove(*this); }

glm::ivec2 Camera::PixelSize() const { return target ? target->Size() : ScreenSize(); }

Lens Camera::GetLens() const {
    const Transform place = SmoothMotion::Shown(Object());
    const float half = std::tan(glm::radians(fieldOfView) / 2) * part;
    return {place.position, place.rotation, glm::degrees(2 * std::atan(half)), NearestFor(*this), farthest};
}

Camera::Ray Camera::RayAt(glm::vec2 pixel) const {
    const glm::vec3 eye = GetPlace().Position();
    return {eye, glm::normalize(ToWorld({pixel, 1}) - eye)};
}

glm::vec3 Camera::ToScreen(glm::vec3 place) const {
    const Transform& own = GetPlace().World();
    const glm::vec3 seen = glm::conjugate(own.rotation) * (place - own.position);
    const glm::vec2 size(PixelSize());
    // Nothing can be divided by the depth of the eye itself.
    const float depth = std::abs(seen.z) < 1e-6f ? 1e-6f : seen.z;
    const float pixels = size.y / GetLens().HeightAt(1);
    return {size / 2.f + glm::vec2(seen) * (pixels / depth), seen.z};
}

glm::vec3 Camera::ToWorld(glm::vec3 point) const {
    const glm::vec2 size(PixelSize());
    const glm::vec2 across = (glm::vec2(point) - size / 2.f) * (GetLens().HeightAt(1) / size.y);
    const Transform& own = GetPlace().World();
    return own.position + own.rotation * (glm::vec3(across, 1) * point.z);
}

glm::vec3 Camera::ShareToScreen(glm::vec2 share, float atDepth) const {
    return {share * glm::vec2(PixelSize()), atDepth};
}

} // namespace picture
