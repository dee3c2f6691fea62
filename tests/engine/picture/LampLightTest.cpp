/*
 * Builds a map from three lamps and reads single pixels of it, where x tells the light and y the
 * height of the ground.
 */
#include "engine/picture/LampLight.h"

#include <gtest/gtest.h>

using namespace picture;

namespace {

// The origin of the world lies in the middle of the map, hence the added half.
glm::u8vec2 PixelAt(const std::vector<glm::u8vec2>& map, glm::vec2 place) {
    const glm::ivec2 pixel((place / lampArea + 0.5f) * static_cast<float>(lampPixels));
    return map.at(static_cast<std::size_t>(pixel.y) * lampPixels + static_cast<std::size_t>(pixel.x));
}

TEST(LampLight, KnowsTheGroundBelowEachLampAndForgetsWhatLiesBesideTheMap) {
    const auto map = LampLight({{{10, 4, -20}, 8}, {{40, 24, 60}, 6}, {{900, 4, 0}, 8}});
    EXPECT_GT(PixelAt(map, {10, -20}).x, 250);
    EXPECT_EQ(PixelAt(map, {10, -20}).y, 0);
    EXPECT_NEAR(PixelAt(map, {40, 60}).y / 255.f * lampCeiling, 20, 0.2f);
    // This is 9 m from a lamp that reaches 8.
    EXPECT_EQ(PixelAt(map, {10, -11}).x, 0);
    EXPECT_EQ(PixelAt(map, {127, 0}).x, 0);
}

} // namespace
