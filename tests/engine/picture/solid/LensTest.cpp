/*
 * Tests rays of limited length against a box without any height, the hardest case for a test that
 * compares entry and exit.
 */
#include "engine/picture/solid/Lens.h"

#include <gtest/gtest.h>

namespace {

TEST(Box, IsMetByRaysThatReachIt) {
    const picture::Box ground{{-5, 0, -5}, {5, 0, 5}};
    const struct {
        const char* name;
        glm::vec3 origin, direction;
        float length;
        bool meets;
    } rays[] = {
        {"straight down", {1, 9, 1}, {0, -1, 0}, 20, true},
        {"slanted", {0, 6, -8}, {0, -0.6f, 0.8f}, 20, true},
        {"along it, from within", {0, 0, 0}, {-1, 0, 0}, 1, true},
        {"too short", {1, 9, 1}, {0, -1, 0}, 8, false},
        {"beside it", {6, 9, 1}, {0, -1, 0}, 20, false},
        {"over it", {0, 6, -8}, {0, -0.28f, 0.96f}, 50, false},
        {"away from it", {1, 9, 1}, {0, 1, 0}, 20, false},
    };
    for (const auto& ray : rays)
        EXPECT_EQ(ground.IsMet(ray.origin, ray.direction, ray.length), ray.meets) << ray.name;
}

} // namespace
