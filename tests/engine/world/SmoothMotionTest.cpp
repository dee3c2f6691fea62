/*
 * Checks that an object moved in fixed physics steps is shown gliding between them, while a jump
 * or a move made outside the steps shows at once. Runner does the moving, and ShownAt reads the
 * shown z to compare with the real one.
 */
#include "engine/world/SmoothMotion.h"

#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

struct Runner : Component {
    float way = 1; ///< metres in each physics step
    void OnPhysicsStep() override { GetPlace().Move({0, 0, way}); }
};

float ShownAt(const SceneObject& object) { return SmoothMotion::Shown(object).position.z; }

TEST(SmoothMotion, WhatMovesInStepsGlidesInEveryFrame) {
    for (const int framesPerSecond : {30, 60, 144}) {
        World world;
        SceneObject& car = world.Create("Car");
        // Has no SmoothMotion of its own and has to glide along with its parent.
        const SceneObject& loaf = world.Create("Loaf", &car);
        car.Add<Runner>();
        car.Add<SmoothMotion>();
        const double frame = 1.0 / framesPerSecond;
        world.Run(0.2, frame);
        for (int i = 0; i < framesPerSecond; ++i) {
            const float before = ShownAt(loaf);
            world.Step(frame);
            // One metre in each of 50 steps a second: at 60 frames a second that is 50 / 60, about
            // 0.833 metres a frame.
            ASSERT_NEAR(ShownAt(loaf) - before, 50 * frame, 1e-3) << framesPerSecond << " frame " << i;
            ASSERT_LE(ShownAt(loaf), loaf.place.Position().z + 1e-3);
            ASSERT_GE(ShownAt(loaf), loaf.place.Position().z - 1 - 1e-3);
        }
    }
}

TEST(SmoothMotion, WhatJumpsOrWasMovedSinceIsShownWhereItIs) {
    World world;
    SceneObject& parent = world.Create("Parent");
    SceneObject& runner = world.Create("Runner");
    auto& legs = runner.Add<Runner>();
    runner.Add<SmoothMotion>();
    world.Step(0.03);
    EXPECT_NE(ShownAt(runner), runner.place.Position().z);
    runner.place.Move({0, 0, 0.5f});
    EXPECT_EQ(ShownAt(runner), runner.place.Position().z);
    world.Step(0.02);
    runner.SetParent(&parent);
    EXPECT_EQ(ShownAt(runner), runner.place.Position().z);
    // 40 metres in a single step count as a jump and are not smoothed.
    legs.way = 40;
    world.Step(0.02);
    EXPECT_EQ(ShownAt(runner), runner.place.Position().z);
}

} // namespace
