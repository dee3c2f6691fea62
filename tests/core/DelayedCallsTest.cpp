/*
 * Checks in which frame delayed calls and update handlers run, and what becomes of the rest when
 * one of them throws. The tests step a World by hand, so waiting times can be counted in frames.
 * One group covers waits for frames, seconds and conditions, the other the handler list that
 * UpdateManager goes through once a frame. Errors thrown by callbacks are expected in the log and
 * not in the test, which is why a LogWatch stands at the start of those tests.
 */
#include "core/CoroutineHelper.h"
#include "core/DebugUtil.h"
#include "core/UpdateManager.h"
#include "engine/base/Log.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

/// Frames that pass until the call comes; 0 for one that came at once.
int FramesUntil(World& world, const std::function<void(CoroutineHelper::Call)>& start) {
    bool done = false;
    start([&done] { done = true; });
    // The flag is checked before the first step, so a call that came during start gives 0. A
    // result of 100 means that the call did not come at all.
    int frames = 0;
    for (; !done && frames < 100; ++frames)
        world.Step(0.1);
    return frames;
}

TEST(CoroutineHelper, CallsComeInTheFrameThatWasAsked) {
    World world;
    // Tested apart from the tables below: a NaN has no order, so it cannot serve as a key of a
    // std::map.
    const float noNumber = std::numeric_limits<float>::quiet_NaN();
    // Counts of zero and less call at once, and fractions round up: 2.5 frames take 3.
    for (const auto& [count, frames] :
         std::map<float, int>{{-3, 0}, {0, 0}, {0.5f, 1}, {1, 1}, {2, 2}, {2.5f, 3}})
        EXPECT_EQ(FramesUntil(world,
                              [count = count](auto call) {
                                  CoroutineHelper::StartYieldWaitFramesCallback(count, call);
                              }),
                  frames)
            << count;
    // With steps of 0.1 a wait of 0.35 seconds is over in the fourth frame, at 0.4.
    for (const auto& [time, frames] : std::map<float, int>{{-1, 0}, {0, 0}, {0.05f, 1}, {0.35f, 4}})
        EXPECT_EQ(FramesUntil(world,
                              [time = time](auto call) {
                                  CoroutineHelper::StartYieldWaitSecondsCallback(time, call);
                              }),
                  frames)
            << time;
    EXPECT_EQ(
        FramesUntil(world, [&](auto call) { CoroutineHelper::StartYieldWaitFramesCallback(noNumber, call); }),
        0);
    EXPECT_EQ(FramesUntil(world, CoroutineHelper::StartYieldWaitFrameEndCallback), 1);

    // With game time stopped, the wait in seconds runs into the limit of 100 frames, while the one
    // in real time needs three steps to pass 0.25.
    world.clock.scale = 0;
    EXPECT_EQ(
        FramesUntil(world, [](auto call) { CoroutineHelper::StartYieldWaitSecondsCallback(0.1f, call); }),
        100);
    EXPECT_EQ(
        FramesUntil(world,
                    [](auto call) { CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(0.25f, call); }),
        3);
}

/// Asks for a call one frame later from every place where game code runs.
class Asker : public Component {
public:
    // Static, so that it can be read without a pointer to the component. Each place overwrites its
    // own entry, so the last finished wait stands.
    static inline std::map<std::string, std::uint64_t> waited;

    void OnFirstFrame() override {
        Ask("first frame");
        Start(Resume());
        CoroutineHelper::StartYieldWaitFramesCallback(1, [this] { Ask("delayed call"); });
    }
    void OnFrame() override { Ask("frame"); }
    Routine Resume() {
        co_await NextFrame();
        Ask("routine");
    }
    void Ask(const std::string& where) {
        // Keeps the frame number of the asking in the closure; the difference when the call
        // arrives is the wait in frames.
        CoroutineHelper::StartYieldWaitFramesCallback(1, [this, where, asked = GetWorld().clock.frame] {
            waited[where] = GetWorld().clock.frame - asked;
        });
    }
};

TEST(CoroutineHelper, OneFrameLaterIsTheNextFrameFromEverywhere) {
    World world;
    world.Create("Asker").Add<Asker>();
    // Has to span at least three frames: the delayed call comes in the second and only then asks,
    // so its own answer arrives in the third.
    world.Run(0.1);
    EXPECT_EQ(Asker::waited, (std::map<std::string, std::uint64_t>{
                                 {"delayed call", 1}, {"first frame", 1}, {"frame", 1}, {"routine", 1}}));
}

TEST(CoroutineHelper, WhatACallThrowsIsLoggedAndTheNextOneRuns) {
    World world;
    const LogWatch log;
    const auto fail = [] {
        CoroutineHelper::StartYieldWaitFramesCallback(1, [] { throw std::runtime_error("torn"); });
    };
    // Queued before the good call and due in the same frame, so its exception would take the other
    // one along if it were not caught for each call singly.
    fail();
    EXPECT_EQ(FramesUntil(world, [](auto call) { CoroutineHelper::StartYieldWaitFramesCallback(1, call); }),
              1);
    EXPECT_TRUE(log.Has("torn"));

    // With debug mode off the same failure leaves no entry, so the count below stays at 1.
    DebugUtil::SetDebugMode(false);
    fail();
    world.Step(0.1);
    // The mode belongs to no world and would stay off for later tests.
    DebugUtil::SetDebugMode(true);
    EXPECT_EQ(log.Errors().size(), 1u) << "silent like everything in the game's own log";
}

TEST(CoroutineHelper, ConditionsAreAskedFromTheNextFrameOn) {
    World world;
    std::string story;
    const auto wait = [&](CoroutineHelper::conditionCall isMet, CoroutineHelper::conditionCall isCancelled) {
        story.clear();
        // The last three callbacks are for met, for cancelled and for each frame still waiting,
        // which adds a dot.
        CoroutineHelper::StartYieldWaitConditionCallback(
            std::move(isMet), std::move(isCancelled), [&] { story += "done"; }, [&] { story += "cancelled"; },
            [&] { story += "."; });
        // Nothing may be asked within the call itself, not even a condition that is already true.
        EXPECT_EQ(story, "");
        world.Run(0.1);
        return story;
    };
    const auto yes = [] { return true; };
    // A missing condition counts as met, and a missing cancellation as not cancelled.
    EXPECT_EQ(wait({}, {}), "done");
    // When both hold in the same frame, cancelling wins.
    EXPECT_EQ(wait(yes, yes), "cancelled");
    // The condition is asked before the dot is written: three frames add a dot each, and the
    // fourth finds three signs and ends without another.
    EXPECT_EQ(wait([&] { return story.size() == 3; }, {}), "...done");
}

class Counter : public Referable {
public:
    void Count(float delta) {
        calls += 1;
        seconds += delta;
        if (then)
            then();
    }
    int calls = 0;
    float seconds = 0;
    std::function<void()> then;
};

TEST(UpdateManager, CallsItsHandlersOnceAFrame) {
    World world;
    const LogWatch log;
    Counter first, second;
    auto gone = std::make_unique<Counter>();
    // second is entered twice and is called twice per pass. gone is destroyed before the first
    // pass and must be passed over without an error.
    for (Counter* each : {&first, gone.get(), &second, &second})
        UpdateManager::AddUpdate("Test", {each, &Counter::Count});
    gone.reset();
    // Changes the list in the middle of a pass and then throws. The pass still calls both entries
    // of second, as they were there when it began.
    first.then = [&] {
        UpdateManager::RemoveUpdate("Test", {&first, &Counter::Count});
        UpdateManager::RemoveUpdate("Test", {&second, &Counter::Count});
        throw std::runtime_error("torn");
    };
    world.Step(0.05);
    EXPECT_EQ(second.calls, 2) << "a pass follows the list as it stood, whatever a handler does or throws";
    EXPECT_FLOAT_EQ(first.seconds, 0.05f);
    EXPECT_EQ(log.Errors().size(), 1u);
    world.Step(0.05);
    EXPECT_EQ(first.calls, 1);
    // Each removal took out one entry, so second had one left: 2 calls and then 1 more.
    EXPECT_EQ(second.calls, 3);
}

} // namespace
