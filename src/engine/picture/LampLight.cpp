/*
 * Adds up the light of lamps on a square grid of the ground and packs it into two bytes per pixel.
 * Each lamp visits just the pixels in the box around its reach. Brightness sums over the lamps,
 * while the height comes from the strongest one alone.
 */
#include "engine/picture/LampLight.h"

#include <algorithm>

namespace picture {

namespace {

constexpr float lampHeight = 4; ///< Metres of a lamp above the ground that it lights.
constexpr float pixelSize = lampArea / lampPixels;

struct Pixel {
    float light = 0;
    float strongest = 0; ///< Share of the lamp that decides about the height.
    float ground = 0;
};

// Metres to pixel, half a metre each: 10 gives (10 + 128) / 0.5 = 276. Places beyond the edge end
// up in the outermost pixel.
int PixelAt(float metres) {
    return std::clamp(static_cast<int>((metres + lampArea / 2) / pixelSize), 0, lampPixels - 1);
}

void Shine(const models::Lamp& lamp, glm::ivec2 at, Pixel& pixel) {
    const glm::vec2 place = (glm::vec2(at) + 0.5f) * pixelSize - lampArea / 2;
    const float distance = glm::distance(place, glm::vec2(lamp.at.x, lamp.at.z)) / lamp.reach;
    // At half the reach this is 0.75, squared 0.56; beyond the reach it stays 0.
    const float fade = std::max(0.f, 1 - distance * distance), share = fade * fade;
    pixel.light += share;
    if (share > pixel.strongest) {
        pixel.strongest = share;
        pixel.ground = std::max(0.f, lamp.at.y - lampHeight);
    }
}

} // namespace

std::vector<glm::u8vec2> LampLight(const std::vector<models::Lamp>& lamps) {
    constexpr std::size_t edge = lampPixels;
    std::vector<Pixel> pixels(edge * edge);
    for (const models::Lamp& lamp : lamps) {
        for (int z = PixelAt(lamp.at.z - lamp.reach); z <= PixelAt(lamp.at.z + lamp.reach); ++z) {
            for (int x = PixelAt(lamp.at.x - lamp.reach); x <= PixelAt(lamp.at.x + lamp.reach); ++x)
                Shine(lamp, {x, z}, pixels[static_cast<std::size_t>(z) * edge + static_cast<std::size_t>(x)]);
        }
    }
    std::vector<glm::u8vec2> map(pixels.size());
    std::ranges::transform(pixels, map.begin(), [](const Pixel& pixel) {
        return glm::u8vec2(std::min(pixel.light, 1.f) * 255, std::min(pixel.ground / lampCeiling, 1.f) * 255);
    });
    return map;
}

} // namespace picture
