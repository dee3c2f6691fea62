/*
 * Checks how a component's coroutines wait, resume and end. Guard supplies routines that write
 * their progress into its diary or hold a copy of its shared light in a Lantern. RoutineTest steps
 * the world by hand and reads the diary, or counts the owners of the light to see whether a
 * coroutine was really destroyed.
 */
#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

/// Tells when it is destroyed with the routine that holds it.
struct Lantern {
    std::shared_ptr<int> light;
};

class Guard : public Component {
public:
    std::string diary;
    bool alarm = false;
    std::shared_ptr<int> light = std::make_shared<int>();

    // Takes name by value: the coroutine keeps its own copy, while a reference would point to a
    // string that is gone by the first resume.
    Routine Patrol(std::string name) {
        diary += name + "0 ";
        co_await NextFrame();
        diary += name + "1 ";
        co_await Seconds(0.1);
        diary += name + "2 ";
        co_await RealSeconds(1);
        diary += name + "3 ";
        co_await Until([this] { return alarm; });
        diary += name + "4 ";
        co_await Finished(Start(Shout()));
        diary += name + "5 ";
    }
    Routine Shout() {
        co_await FrameEnd();
        diary += "alarm! ";
        co_await Seconds(0.05);
    }
    Routine Watch() {
        const Lantern lantern{light};
        // Has no way out of its own, so the lantern is let go only when the suspended coroutine is
        // destroyed from outside.
        for (;;)
            co_await NextFrame();
    }
    Routine Die() {
        const Lantern lantern{light};
        co_await NextFrame();
        Object().DestroyNow();
        // Still runs, because destroying the owner does not cut off the code up to the next wait;
        // from that wait there is no return.
        diary += "last words ";
        co_await NextFrame();
        diary += "a ghost ";
    }
    Routine WaitForTheDead() {
        const Lantern lantern{light};
        // The condition holds its own copy of the Ref; asking a destroyed Guard through it throws,
        // and that ends the routine.
        co_await Until([friendOfOld = friendOfOld] { return friendOfOld->alarm; });
    }
    Routine WaitForTheEnd() {
        const Lantern lantern{light};
        co_await Until([this] {
            Object().DestroyNow();
            // The answer is true, but the owner has just ended, so the routine is dropped and its
            // lantern with it.
            return true;
        });
        diary += "a ghost ";
    }
    Ref<Guard> friendOfOld;
    Routine Stumble() {
        const Lantern lantern{light};
        co_await NextFrame();
        throw std::runtime_error("stumbled");
    }
};

struct RoutineTest : testing::Test {
    World world;
    Guard& guard = world.Create("Guard").Add<Guard>();

    std::string After(double seconds) {
        guard.diary.clear();
        world.Step(seconds);
        return guard.diary;
    }
};

TEST_F(RoutineTest, WaitsForFramesTimesConditionsAndOthers) {
    const Ref<RunningRoutine> patrol = guard.Start(guard.Patrol("p"));
    EXPECT_EQ(guard.diary, "p0 ") << "runs to its first wait inside the call";
    EXPECT_EQ(After(0.05), "p1 ");
    // 0.09 of the 0.1 seconds have passed; the next step makes 0.11 and releases p2.
    EXPECT_EQ(After(0.09), "");
    EXPECT_EQ(After(0.02), "p2 ");
    world.clock.scale = 0;
    EXPECT_EQ(After(1.1), "p3 ") << "real time goes on while the game stands still";
    EXPECT_EQ(After(1), "");
    guard.alarm = true;
    // Shout begins inside this step and its FrameEnd comes in the same one; its 0.05 game seconds
    // then cannot pass while the scale is 0.
    EXPECT_EQ(After(0.1), "p4 alarm! ");
    EXPECT_EQ(After(0.1), "");
    world.clock.scale = 1;
    // Ends Shout after 0.06 seconds, but Patrol goes on only in the next step, even one of zero
    // length.
    After(0.06);
    EXPECT_TRUE(patrol);
    EXPECT_EQ(After(0), "p5 ");
    EXPECT_FALSE(patrol);
}

TEST_F(RoutineTest, EndsWithItsOwnerAndLetsGoOfWhatItHeld) {
    const auto holders = [this] { return guard.light.use_count() - 1; };
    const Ref<RunningRoutine> first = guard.Start(guard.Watch());
    guard.Start(guard.Watch());
    world.Step(0.1);
    EXPECT_EQ(holders(), 2);
    guard.Stop(first);
    EXPECT_EQ(holders(), 1);
    guard.SetEnabled(false);
    EXPECT_EQ(holders(), 1) << "a disabled component keeps its routines";
    guard.Object().SetActive(false);
    EXPECT_EQ(holders(), 0);
    EXPECT_FALSE(guard.Start(guard.Watch())) << "nobody starts while inactive";
    EXPECT_EQ(holders(), 0);
}

TEST_F(RoutineTest, MayDestroyItsOwner) {
    // A weak pointer, because guard can no longer be asked afterwards; it expires only when guard
    // and lantern are both gone.
    const std::weak_ptr<int> light = guard.light;
    const Ref<Guard> reference = &guard;
    guard.Start(guard.Die());
    world.Step(0.1);
    EXPECT_FALSE(reference);
    EXPECT_TRUE(light.expired());
}

TEST_F(RoutineTest, AFailureIsLoggedWithTheNameOfItsOwner) {
    std::string log;
    world.report = [&](const std::string& text) { log += text; };
    const Ref<RunningRoutine> routine = guard.Start(guard.Stumble());
    world.Step(0.1);
    EXPECT_TRUE(log.starts_with("Guard: ") && log.ends_with("stumbled")) << log;
    EXPECT_FALSE(routine);
    EXPECT_EQ(guard.light.use_count(), 1);
}

TEST_F(RoutineTest, AConditionMayFailOrEndItsOwner) {
    std::string log;
    world.report = [&](const std::string& text) { log += text; };
    guard.friendOfOld = &world.Create("Old").Add<Guard>();
    const Ref<RunningRoutine> routine = guard.Start(guard.WaitForTheDead());
    guard.friendOfOld->Object().DestroyNow();
    world.Step(0.1);
    EXPECT_TRUE(log.starts_with("Guard: ")) << log;
    EXPECT_FALSE(routine);
    EXPECT_EQ(guard.light.use_count(), 1);

    const std::weak_ptr<int> light = guard.light;
    guard.Start(guard.WaitForTheEnd());
    world.Step(0.1);
    EXPECT_TRUE(light.expired());
}

// Parameters that would dangle do not compile.
static_assert(LastsThroughWaits<std::string> && LastsThroughWaits<Ref<Guard>> &&
              LastsThroughWaits<const int*>);
static_assert(!LastsThroughWaits<const std::string&> && !LastsThroughWaits<std::string_view>);
static_assert(!LastsThroughWaits<Guard*>);

} // namespace
