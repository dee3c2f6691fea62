/*
 * Exercises tweens on one box: curves, waiting, endless repetition, the two kinds of time, ends
 * and faults. A tween is started through the static functions of Tweens and moves on when the
 * world steps; the Ref it returns turns false once the tween is over. Most step sizes are 0.0625,
 * which binary fractions hold exactly, so the sums of time carry no rounding.
 */
#include "engine/animation/tweens/Tweens.h"

#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace animation;

namespace {

struct TweensTest : testing::Test {
    World world;
    SceneObject& box = world.Create("Box");
    float Height() const { return box.place.Local().position.y; }
};

TEST_F(TweensTest, EveryEaseLeadsFromTheBeginningToTheEnd) {
    // The list of names gives the number of eases, so a new one is tested as soon as it has a
    // name. This needs values that count up from 0 in the order of the names.
    for (int i = 0; i < static_cast<int>(NamesOf(Ease{}).size()); ++i) {
        const auto ease = static_cast<Ease>(i);
        EXPECT_NEAR(Eased(ease, 0), 0, 0.001f) << NamesOf(ease)[static_cast<std::size_t>(i)];
        EXPECT_NEAR(Eased(ease, 1), 1, 0.001f) << NamesOf(ease)[static_cast<std::size_t>(i)];
        for (float t = 0; t < 0.999f; t += 0.001f)
            EXPECT_LT(std::abs(Eased(ease, t + 0.001f) - Eased(ease, t)), 0.05f) << i << " jumps at " << t;
    }
    // By hand: 1 - 0.5² = 0.75, (1 - cos 45°) / 2 = 0.1464 and 0.5⁴ = 0.0625.
    EXPECT_NEAR(Eased(Ease::QuadOut, 0.5f), 0.75f, 1e-5f);
    EXPECT_NEAR(Eased(Ease::SineInOut, 0.25f), 0.1464f, 1e-4f);
    EXPECT_NEAR(Eased(Ease::QuartIn, 0.5f), 0.0625f, 1e-5f);
}

TEST_F(TweensTest, WaitsAddUpToSequencesThatBeginFromWhatTheyFind) {
    std::string told;
    Tweens::Move(box, {0, 4, 0}, {.seconds = 1, .ease = Ease::Linear}, [&] { told += "up "; });
    // The beginning is read when the wait is over, not at this call. At second 2 the box is
    // therefore halfway from 4 to 0; a start taken now would be 0, and it would not move at all.
    Tweens::Move(box, {0, 0, 0}, {.seconds = 2, .ease = Ease::Linear, .wait = 1}, [&] { told += "down "; });
    Tweens::After(0.5f, box, [&] { told += "half "; });
    world.Run(0.5, 0.0625);
    EXPECT_NEAR(Height(), 2, 0.01f);
    world.Run(1.5, 0.0625);
    EXPECT_NEAR(Height(), 2, 0.01f);
    world.Run(1.25, 0.0625);
    EXPECT_EQ(Height(), 0);
    EXPECT_EQ(told, "half up down ");
}

TEST_F(TweensTest, GameTimeStandsStillAndRealTimeGoesOn) {
    float game = 0, real = 0;
    Tweens::Number(box, 10, 20, {.seconds = 1, .ease = Ease::Linear}, [&](float value) { game = value; });
    const Ref<Tween> tween =
        Tweens::Number(box, 10, 20, {.seconds = 4, .ease = Ease::Linear, .realTime = true},
                       [&](float value) { real = value; });
    world.clock.scale = 0;
    world.Run(1, 0.0625);
    // The tween has told its first value although game time never moved.
    EXPECT_EQ(game, 10);
    EXPECT_NEAR(real, 12.5f, 0.01f);
    EXPECT_NEAR(tween->Elapsed(), 1, 0.001f);
    EXPECT_NEAR(tween->Remaining(), 3, 0.001f);
    EXPECT_NEAR(tween->RemainingShare(), 0.75f, 0.001f);
}

TEST_F(TweensTest, EndlesslyThereAndBack) {
    // Zero times means without end. At 1.25 the box is a quarter down from the top, at 0.75; at
    // 2.25 it is a quarter up again.
    const Ref<Tween> tween =
        Tweens::Move(box, {0, 1, 0}, {.seconds = 1, .ease = Ease::Linear, .times = 0, .returns = true});
    world.Run(1.25, 0.0625);
    EXPECT_NEAR(Height(), 0.75f, 0.01f);
    world.Run(1, 0.0625);
    EXPECT_NEAR(Height(), 0.25f, 0.01f);
    world.Run(40, 0.0625);
    EXPECT_TRUE(tween);
    tween->Finish();
    EXPECT_EQ(Height(), 1);
}

TEST_F(TweensTest, ATweenEndsWithItsTargetWhoeverEndsIt) {
    int calls = 0;
    SceneObject& other = world.Create("Other");
    // A step adds 1 for each object and an end would add 1000, so the sum of 2 shows one step for
    // both and no call of an end.
    for (SceneObject* object : {&box, &other})
        Tweens::Run(
            *object, {.seconds = 1}, [&](float) { ++calls; }, [&] { calls += 1000; });
    Tweens::Run(box, {.seconds = 9}, [&](float) { other.DestroyNow(); }); // in the middle of the list
    world.Step(0.1);
    EXPECT_EQ(calls, 2);
    // Must precede the next step, since the tween of 9 seconds would otherwise ask the destroyed
    // object to go once more.
    Tweens::StopAll(box);
    world.Run(3);
    EXPECT_EQ(calls, 2);
}

TEST_F(TweensTest, AFaultEndsOneTweenAndIsReported) {
    std::vector<std::string> reports;
    world.report = [&](const std::string& text) { reports.push_back(text); };
    Tweens::Run(box, {.seconds = 1}, [](float) { throw std::runtime_error("no such lamp"); });
    Tweens::Move(box, {0, 1, 0}, {.seconds = 0.2f});
    world.Run(1);
    // A single report after a whole second shows that the tween was dropped at its first throw,
    // while the move on the same box went on.
    EXPECT_EQ(reports, std::vector<std::string>{"Box: no such lamp"});
    EXPECT_EQ(Height(), 1);
}

TEST_F(TweensTest, AShakeLeavesNothingBehind) {
    float most = 0;
    const Ref<Tween> shake = Tweens::ShakeAngles(box, {0, 0, 15}, 10, 0.5f);
    while (shake) {
        world.Step(0.01);
        const float roll = box.place.Local().Angles().z;
        // Angles come back between 0 and 360, so a roll of -10 reads as 350; the smaller of both
        // ways round is the size of the swing.
        most = std::max(most, std::min(roll, 360 - roll));
    }
    EXPECT_GT(most, 10);
    EXPECT_LE(most, 15.01f);
    EXPECT_NEAR(box.place.Local().rotation.w, 1, 1e-6f);
}

} // namespace
