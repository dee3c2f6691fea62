#pragma once

#include <glm/vec2.hpp>

#include <algorithm>
#include <cstdint>

namespace ui {

struct Colour {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Colour&) const = default;
};

struct Rect {
    glm::vec2 at{0}, size{0};

    glm::vec2 End() const { return at + size; }
    glm::vec2 Middle() const { return at + size / 2.f; }
    bool Has(glm::vec2 point) const {
        return point.x >= at.x && point.y >= at.y && point.x < at.x + size.x && point.y < at.y + size.y;
    }
    Rect Common(const Rect& other) const {
        const glm::vec2 from{std::max(at.x, other.at.x), std::max(at.y, other.at.y)};
        const glm::vec2 to{std::min(End().x, other.End().x), std::min(End().y, other.End().y)};
        return {from, {std::max(0.f, to.x - from.x), std::max(0.f, to.y - from.y)}};
    }
};

} // namespace ui
