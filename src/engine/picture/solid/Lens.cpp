/*
 * Builds the matrices of a view and tests what a ray meets or a view can contain. ToScreen puts a
 * projection before ToView, a flat one when height is above 0. A Frustum takes its planes out of
 * such a product, so culling fits whatever is drawn with the same matrix.
 */
#include "engine/picture/solid/Lens.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

namespace picture {

glm::mat4 Lens::ToView() const {
    // Moves the eye to the origin first, then turns back. The conjugate undoes the rotation as
    // long as the quaternion has length 1.
    return glm::mat4_cast(glm::conjugate(rotation)) * glm::translate(glm::mat4(1), -eye);
}

glm::mat4 Lens::ToScreen(float aspect) const {
    if (height > 0) {
        const float up = height / 2, side = up * aspect;
        return glm::orthoLH_NO(-side, side, -up, up, nearest, farthest) * ToView();
    }
    return glm::perspectiveLH_NO(glm::radians(fieldOfView), aspect, nearest, farthest) * ToView();
}

float Lens::HeightAt(float distance) const {
    return height > 0 ? height : 2 * distance * std::tan(glm::radians(fieldOfView) / 2);
}

bool Box::IsMet(glm::vec3 origin, glm::vec3 direction, float length) const {
    constexpr float rim = 0.01f; // flat ground has no height
    float enters = 0, leaves = length;
    for (int i = 0; i < 3; ++i) {
        // Along an axis that the ray does not follow, both are infinite: with two signs when it lies between.
        const float a = (low[i] - rim - origin[i]) / direction[i],
                    b = (high[i] + rim - origin[i]) / direction[i];
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    return enters <= leaves;
}

Frustum::Frustum(const glm::mat4& toScreen) {
    const glm::mat4 rows = glm::transpose(toScreen);
    for (int i = 0; i < 6; ++i) {
        // Rows are added and subtracted in turn, so index 4 is the nearest plane, on which Depth
        // relies. Dividing by the normal's length makes distances metres, comparable with a
        // radius.
        const glm::vec4 plane = rows[3] + (i % 2 ? -1.f : 1.f) * rows[i / 2];
        planes_[static_cast<std::size_t>(i)] = plane / glm::length(glm::vec3(plane));
    }
}

bool Frustum::Touches(glm::vec3 middle, float radius) const {
    return std::ranges::all_of(planes_, [&](const glm::vec4& plane) {
        return glm::dot(glm::vec3(plane), middle) + plane.w > -radius;
    });
}

bool Frustum::Touches(const Box& box) const {
    return std::ranges::all_of(planes_, [&](const glm::vec4& plane) {
        const glm::vec3 inwards(plane);
        // The corner furthest inwards: if even this one is outside a plane, the whole box is.
        const glm::vec3 furthest = glm::mix(box.low, box.high, glm::greaterThan(inwards, glm::vec3(0)));
        return glm::dot(inwards, furthest) + plane.w > 0;
    });
}

} // namespace picture
