/*
 * Startles one of two cloned flocks and checks that it alone flies up, away from the fright, and
 * is later switched off.
 */
#include "gameplay/actors/Flock.h"

#include "support/StageTest.h"

namespace {

TEST_F(StageTest, PigeonsFlyUpAwayFromWhatFrightensThem) {
    SceneObject &near = world.Clone(world.templates.Get("street/Pigeons")),
                &far = world.Clone(world.templates.Get("street/Pigeons"));
    far.place.SetPosition({0, 0, 60});
    world.Run(0.1);
    // The near flock is 10 from the fright and the far one about 61, so a reach of 20 separates
    // them.
    Flock::Startle({-10, 0, 0}, 20);
    world.Run(2);
    for (const SceneObject* bird : near.Children()) {
        EXPECT_GT(bird->place.Position().y, 2);
        EXPECT_GT(bird->place.Position().x, 1);
    }
    for (const SceneObject* bird : far.Children())
        EXPECT_EQ(bird->place.Position().y, 0);
    world.Run(4);
    EXPECT_FALSE(near.IsActive());
    EXPECT_TRUE(far.IsActive());
}

} // namespace
