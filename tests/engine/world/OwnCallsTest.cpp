/*
 * Checks that the calls a component orders for itself, from an event or after a delay, end
 * together with it. Each test starts from one world with a Sentry on the object Post. The first
 * two read what reached him from the static string heard, the third collects what the world
 * reports.
 */
#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

struct Sentry : Component {
    static inline std::string heard; ///< outlives him
    void Hear(int number) { heard += std::to_string(number); }
    void Wake() { heard += "w"; }
};

/// Rings when it ends, while those that have ended before it can still be reached.
struct LastBell : Component {
    Event<int>* bell = nullptr;
    void OnDestroyed() override { bell->Raise(9); }
};

class OwnCallsTest : public testing::Test {
protected:
    OwnCallsTest() { Sentry::heard.clear(); }

    // Declared before world, so it is destroyed after it: a LastBell that ends with the world
    // still has a bell to ring.
    Event<int> bell;
    World world;
    SceneObject& post = world.Create("Post");
    Sentry& sentry = post.Add<Sentry>();
};

} // namespace

TEST_F(OwnCallsTest, AComponentListensUntilItStopsOrEnds) {
    sentry.Listen(bell, &Sentry::Hear);
    sentry.SetEnabled(false);
    bell.Raise(1);
    sentry.StopListening(bell, &Sentry::Hear);
    bell.Raise(2);
    sentry.Listen(bell, &Sentry::Hear);
    bell.Raise(3);
    // Tower hangs below post, so its LastBell raises 9 while post is ending.
    world.Create("Tower", &post).Add<LastBell>().bell = &bell;
    post.DestroyNow();
    bell.Raise(4);
    EXPECT_EQ(Sentry::heard, "13") << "not even the last words of his own hierarchy";
}

TEST_F(OwnCallsTest, DelaysKeepTheirClocksAndEndWithTheirOwner) {
    world.clock.scale = 0;
    post.SetActive(false);
    sentry.After(0.1, [this] { sentry.Hear(3); });
    sentry.AfterRealSeconds(0.1, [this] { sentry.Hear(2); });
    sentry.AfterFrames(1, [this] { sentry.Hear(1); });
    // Zero seconds call Wake at once, hence the w in front even though the game clock stands
    // still.
    sentry.After(0, &Sentry::Wake);
    sentry.After(5, [] { Sentry::heard += "late"; });
    const auto callback = sentry.WhileAlive([](const char* word) { Sentry::heard += word; });
    // With the scale at 0 only the frame and the real-time delay fall due; the 3 comes in the
    // second run.
    world.Run(1);
    EXPECT_EQ(Sentry::heard, "w12");
    world.clock.scale = 1;
    world.Run(1);
    callback("!");
    post.Destroy();
    world.Run(5);
    callback("?");
    EXPECT_EQ(Sentry::heard, "w123!");
}

TEST_F(OwnCallsTest, WhatADelayThrowsIsReportedUnderItsOwnersName) {
    std::vector<std::string> reports;
    world.report = [&reports](const std::string& text) { reports.push_back(text); };
    for (const double seconds : {0.0, 0.1})
        sentry.After(seconds, [] { throw std::runtime_error("asleep"); });
    world.Run(1);
    EXPECT_EQ(reports, std::vector(2, sentry.Describe() + ": asleep"));
}
