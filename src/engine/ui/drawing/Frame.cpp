#include "engine/ui/drawing/Frame.h"

#include <glm/common.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

#include <cmath>

namespace ui {

namespace {

constexpr float EyeDistance = 900; ///< points between the eye and the screen

glm::mat3 Moved(glm::vec2 way) { return {{1, 0, 0}, {0, 1, 0}, {way.x, way.y, 1}}; }

glm::mat3 Posed(const Pose& pose) {
    const float turn = glm::radians(pose.turn), flip = glm::radians(pose.flip);
    const float c = std::cos(turn), s = std::sin(turn);
    const glm::mat3 turned{{c, s, 0}, {-s, c, 0}, {0, 0, 1}};
    const glm::mat3 flipped{{std::cos(flip), 0, std::sin(flip) / EyeDistance}, {0, 1, 0}, {0, 0, 1}};
    const glm::mat3 scaled{{pose.scale.x, 0, 0}, {0, pose.scale.y, 0}, {0, 0, 1}};
    return turned * flipped * scaled;
}

} // namespace

glm::vec2 Frame::ToScreen(glm::vec2 point) const {
    const glm::vec3 seen = toScreen * glm::vec3(point, 1);
    return glm::vec2(seen) / seen.z;
}

glm::vec2 Frame::FromScreen(glm::vec2 pixel) const {
    const glm::vec3 point = glm::inverse(toScreen) * glm::vec3(pixel, 1);
    return std::isfinite(point.x) && point.z != 0 ? glm::vec2(point) / point.z : glm::vec2(-1e9f);
}

Frame Frame::Inside(const Rect& place, const Pose& pose, float zoom) const {
    Frame inner = *this;
    inner.sharp *= zoom;
    const bool isPlain = pose.scale == glm::vec2(1) && pose.turn == 0 && pose.flip == 0;
    const glm::vec2 pivot = pose.pivot * place.size;
    inner.toScreen = isPlain ? toScreen * Moved(place.at)
                             : toScreen * Moved(place.at + pivot) * Posed(pose) * Moved(-pivot);
    if (zoom != 1) {
        inner.toScreen[0] *= zoom;
        inner.toScreen[1] *= zoom;
    }
    inner.isAtRest &= isPlain;
    if (inner.isAtRest)
        inner.toScreen[2] = glm::round(inner.toScreen[2]);
    return inner;
}

} // namespace ui
