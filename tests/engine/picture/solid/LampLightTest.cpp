/*
 * Checks light on the ground around lamps: walls are added first, Shine then works out the light,
 * and At reads it.
 */
#include "engine/picture/solid/LampLight.h"

#include <gtest/gtest.h>

using namespace picture;

namespace {

TEST(LampLight, ReachesTheGroundBelowEachLampHoweverFarTheyStandApart) {
    LampLight map({{{10, 4, -20}, 8}, {{40, 24, 60}, 6}, {{900, 4, 0}, 8}});
    map.Shine();
    EXPECT_GT(map.At({10, -20}), 0.9f);
    EXPECT_GT(map.At({900, 0}), 0.9f);
    EXPECT_EQ(map.At({10, -9}), 0);
    // The outer lamps stand at x = 10 and x = 900, so the map must span at least the 890 m between
    // them.
    EXPECT_GT(map.Size(), 890);
}

TEST(LampLight, StopsAtWallsButNotAtWhatIsLowOrNarrow) {
    const std::vector<models::Lamp> lamps{{{0, 4, 0}, 10}};
    const auto lightBehind = [&](float wide, float high) {
        LampLight map(lamps);
        // Two triangles make one upright wall at x = 3, halfway to the place that is read. Light
        // from 4 m up passes there at a height of 2 m, so it clears a wall of 1 m but not one of 6
        // m.
        map.AddWall({3, 0, -wide}, {3, 0, wide}, {3, high, wide});
        map.AddWall({3, 0, -wide}, {3, high, wide}, {3, high, -wide});
        map.Shine();
        return map.At({6, 0});
    };
    EXPECT_EQ(lightBehind(5, 6), 0);
    EXPECT_GT(lightBehind(5, 1), 0.2f);
    EXPECT_GT(lightBehind(0.1f, 6), 0.2f);
}

} // namespace
