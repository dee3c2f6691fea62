#include "engine/picture/Camera.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

namespace picture {

Camera Camera::LookingAt(glm::vec3 eye, glm::vec3 target, float height) {
    const glm::vec3 way = target - eye;
    Camera camera;
    camera.eye = eye;
    camera.yaw = glm::degrees(std::atan2(way.x, way.z));
    camera.pitch = glm::degrees(std::atan2(-way.y, std::hypot(way.x, way.z)));
    camera.fieldOfView = height;
    return camera;
}

glm::mat4 Camera::ToWorld() const {
    const glm::mat4 turned = glm::rotate(glm::translate(glm::mat4(1), eye), glm::radians(yaw), {0, 1, 0});
    return glm::rotate(turned, glm::radians(pitch), {1, 0, 0});
}

glm::mat4 Camera::Projection(float aspect) const {
    return glm::perspectiveLH_NO(glm::radians(fieldOfView), aspect, nearest, farthest);
}

glm::mat4 Camera::ToScreen(float aspect) const { return Projection(aspect) * glm::inverse(ToWorld()); }

Frustum::Frustum(const glm::mat4& toScreen) {
    const glm::mat4 rows = glm::transpose(toScreen);
    for (int i = 0; i < 6; ++i) {
        const glm::vec4 plane = rows[3] + (i % 2 ? -1.f : 1.f) * rows[i / 2];
        planes_[static_cast<std::size_t>(i)] = plane / glm::length(glm::vec3(plane));
    }
}

bool Frustum::Touches(glm::vec3 middle, float radius) const {
    return std::ranges::all_of(planes_, [&](const glm::vec4& plane) {
        return glm::dot(glm::vec3(plane), middle) + plane.w > -radius;
    });
}

} // namespace picture
