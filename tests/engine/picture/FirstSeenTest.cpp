/*
 * Sends rays along +z through a row of boxes and checks that they pass those that do not count and
 * stop at the water box behind them.
 */
#include "engine/picture/things/FirstSeen.h"

#include "engine/picture/PictureFixture.h"

namespace picture {

using FirstSeenTest = PictureTest;

TEST_F(FirstSeenTest, ARayMeetsTheNearestSolidFaceThatLooksBack) {
    Write("models/colours.txt", "red FF0000 metal\ngreen 00FF00\nblue 0000FF water\nwhite FFFFFF\n");
    ModelRenderer& lake = Box({0, 0, 20}, "blue");
    // Four deep around z = 20, so its near face lies at 20 - 4 / 2 = 18, the distance expected
    // below.
    lake.GetPlace().SetLocal({.position = {0, 0, 20}, .scale = {2, 2, 4}});
    Box({0, 0, 4}, "red", 9);                                   // on a layer that does not count
    Box({0, 0, 6}, "red").SetColour("_Color", {1, 1, 1, 0.5f}); // seen through
    Box({0, 3, 8}, "red");                                      // beside the way
    const std::uint32_t mask = ~(1u << 9);
    const auto seen = FirstSeen({0, 0, 0}, {0, 0, 1}, 100, mask);
    ASSERT_TRUE(seen);
    EXPECT_NEAR(seen->distance, 18, 1e-3f);
    EXPECT_LT(glm::distance(seen->point, glm::vec3(0, 0, 18)), 1e-3f);
    EXPECT_LT(glm::distance(seen->normal, glm::vec3(0, 0, -1)), 1e-3f);
    EXPECT_EQ(seen->matter, models::Matter::Water);
    EXPECT_FALSE(FirstSeen({0, 0, 0}, {0, 0, 1}, 17, mask)) << "too far away";
    // From the middle of the box the ray meets only the back of a face, which does not count.
    EXPECT_FALSE(FirstSeen({0, 0, 20}, {0, 0, 1}, 100, mask)) << "from within";
}

} // namespace picture
