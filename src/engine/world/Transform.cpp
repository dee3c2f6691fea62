#include "engine/world/Transform.h"

#include <cmath>

void Transform::SetAngles(glm::vec3 degrees) {
    const glm::vec3 turn = glm::radians(degrees);
    rotation = glm::angleAxis(turn.y, glm::vec3(0, 1, 0)) * glm::angleAxis(turn.x, glm::vec3(1, 0, 0)) *
               glm::angleAxis(turn.z, glm::vec3(0, 0, 1));
}

glm::vec3 Transform::Angles() const {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    const glm::vec3 right = axes[0], up = axes[1], forward = axes[2];
    glm::vec3 turn{std::asin(glm::clamp(-forward.y, -1.0f, 1.0f)), 0, 0};
    if (std::abs(forward.y) < 0.99999f) {
        turn.y = std::atan2(forward.x, forward.z);
        turn.z = std::atan2(right.y, up.y);
    } else {
        turn.y = std::atan2(-right.z, right.x);
    }
    const glm::vec3 degrees = glm::degrees(turn);
    return glm::mod(degrees + 360.0f, 360.0f);
}

Transform Transform::Under(const Transform& parent) const {
    return {parent.position + parent.rotation * (parent.scale * position), parent.rotation * rotation,
            parent.scale * scale};
}
