#include "engine/picture/solid/LampLight.h"

#include <algorithm>

namespace picture {

namespace {

constexpr float lampHeight = 4;   ///< Metres of a lamp above the ground that it lights.
constexpr float leastWall = 1.8f; ///< Metres: light passes over lower things,
constexpr float leastWidth = 1;   ///< and round the post of a lamp.

std::size_t Index(glm::ivec2 pixel) {
    return static_cast<std::size_t>(pixel.y) * LampLight::pixels + static_cast<std::size_t>(pixel.x);
}

glm::vec2 Flat(glm::vec3 place) { return {place.x, place.z}; }

} // namespace

LampLight::LampLight(const std::vector<models::Lamp>& lamps)
    : lamps_(lamps), walls_(static_cast<std::size_t>(pixels) * pixels), map_(walls_.size()) {
    glm::vec2 low(1e9f), high(-1e9f);
    for (const models::Lamp& lamp : lamps) {
        low = glm::min(low, Flat(lamp.at) - lamp.reach);
        high = glm::max(high, Flat(lamp.at) + lamp.reach);
    }
    if (lamps.empty())
        low = high = glm::vec2(0);
    size_ = std::max({size_, high.x - low.x, high.y - low.y});
    corner_ = (low + high - size_) / 2.f;
}

glm::ivec2 LampLight::PixelAt(glm::vec2 place) const {
    return glm::clamp(glm::ivec2((place - corner_) / size_ * static_cast<float>(pixels)), 0, pixels - 1);
}

float LampLight::At(glm::vec2 place) const { return static_cast<float>(map_[Index(PixelAt(place))].x) / 255; }

void LampLight::AddWall(glm::vec3 a, glm::vec3 b, glm::vec3 c) {
    const float low = std::min({a.y, b.y, c.y}), high = std::max({a.y, b.y, c.y});
    const glm::vec3 normal = glm::cross(b - a, c - a);
    if (high - low < leastWall || std::abs(normal.y) > 0.3f * glm::length(normal))
        return;
    const glm::vec2 x = Flat(a), y = Flat(b), z = Flat(c);
    const std::pair<glm::vec2, glm::vec2> edges[] = {{x, y}, {y, z}, {z, x}};
    const auto& [from, to] = *std::ranges::max_element(
        edges, {}, [](const auto& edge) { return glm::distance(edge.first, edge.second); });
    if (glm::distance(from, to) < leastWidth)
        return;
    const int steps = static_cast<int>(glm::distance(from, to) / size_ * pixels * 2) + 1;
    for (int i = 0; i <= steps; ++i) {
        const glm::vec2 at = glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps));
        Wall& wall = walls_[Index(PixelAt(at))];
        wall.low = std::min(wall.low, low);
        wall.high = std::max(wall.high, high);
    }
}

/// The wall itself is lit: only what lies more than a pixel behind it is not.
bool LampLight::IsShaded(const models::Lamp& lamp, glm::vec2 place) const {
    const glm::vec2 from = Flat(lamp.at), way = place - from;
    const float pixel = size_ / pixels;
    const int steps = static_cast<int>(glm::length(way) / pixel * 1.5f);
    for (int i = 1; i < steps - 2; ++i) {
        const Wall& wall =
            walls_[Index(PixelAt(from + way * (static_cast<float>(i) / static_cast<float>(steps))))];
        if (wall.low < lamp.at.y - 1 && wall.high > lamp.at.y - 1)
            return true;
    }
    return false;
}

void LampLight::Shine(const models::Lamp& lamp, std::vector<glm::vec2>& strongest) {
    const glm::ivec2 from = PixelAt(Flat(lamp.at) - lamp.reach), to = PixelAt(Flat(lamp.at) + lamp.reach);
    for (int z = from.y; z <= to.y; ++z) {
        for (int x = from.x; x <= to.x; ++x) {
            const glm::vec2 place = corner_ + (glm::vec2(x, z) + 0.5f) * (size_ / pixels);
            const float distance = glm::distance(place, Flat(lamp.at)) / lamp.reach;
            const float fade = std::max(0.f, 1 - distance * distance), share = fade * fade;
            if (share < 0.004f || IsShaded(lamp, place))
                continue;
            glm::u8vec2& pixel = map_[Index({x, z})];
            pixel.x = static_cast<std::uint8_t>(std::min(255.f, static_cast<float>(pixel.x) + share * 255));
            // The strongest lamp decides which floor is lit.
            glm::vec2& best = strongest[Index({x, z})];
            if (share > best.x)
                best = {share, std::max(0.f, lamp.at.y - lampHeight)};
            pixel.y = static_cast<std::uint8_t>(std::min(best.y / ceiling, 1.f) * 255);
        }
    }
}

void LampLight::Shine() {
    std::vector<glm::vec2> strongest(map_.size(), glm::vec2(0));
    for (const models::Lamp& lamp : lamps_)
        Shine(lamp, strongest);
}

} // namespace picture
