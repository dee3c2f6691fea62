#include "engine/world/Transform.h"

#include <cmath>

namespace {
/// A scale of zero has no reverse; the children of something so small stay where they are.
glm::vec3 Inverse(glm::vec3 scale) {
    for (int i = 0; i < 3; ++i)
        scale[i] = scale[i] != 0 ? 1 / scale[i] : 0;
    return scale;
}
} // namespace

glm::quat Transform::FromAngles(glm::vec3 degrees) {
    const glm::vec3 turn = glm::radians(degrees);
    return glm::angleAxis(turn.y, glm::vec3(0, 1, 0)) * glm::angleAxis(turn.x, glm::vec3(1, 0, 0)) *
           glm::angleAxis(turn.z, glm::vec3(0, 0, 1));
}

glm::vec3 Transform::ToAngles(glm::quat rotation) {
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
    return {parent.ToWorld(position), parent.rotation * rotation, parent.scale * scale};
}

Transform Transform::SeenFrom(const Transform& parent) const {
    return {parent.FromWorld(position), glm::inverse(parent.rotation) * rotation,
            Inverse(parent.scale) * scale};
}

glm::vec3 Transform::FromWorld(glm::vec3 point) const {
    return Inverse(scale) * (glm::inverse(rotation) * (point - position));
}

std::optional<glm::quat> Transform::Looking(glm::vec3 forward, glm::vec3 up) {
    forward = Normal(forward);
    if (forward == glm::vec3(0))
        return std::nullopt;
    glm::vec3 right = Normal(glm::cross(up, forward));
    if (right == glm::vec3(0)) // straight along `up`: keep the nearest level direction
        right = Normal(glm::cross(
            std::abs(forward.y) > 0.9f ? glm::vec3(0, 0, -forward.y) : glm::vec3(0, 1, 0), forward));
    return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

glm::vec3 Normal(glm::vec3 vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : glm::vec3(0);
}

glm::vec3 Between(glm::vec3 from, glm::vec3 to, float share) {
    return glm::mix(from, to, glm::clamp(share, 0.0f, 1.0f));
}

glm::quat Between(glm::quat from, glm::quat to, float share) {
    return glm::slerp(from, to, glm::clamp(share, 0.0f, 1.0f));
}
