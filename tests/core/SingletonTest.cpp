/*
 * Exercises the life of a TSingleton inside a World: made on first use, adopted from the scene,
 * contested by a second one, and asked for during destruction. Ledger records what it sees while
 * it is created and messaged, Clerk is a bare type for the contest, and Reader asks for the Ledger
 * as it ends. A scene change separates instances that persist from those that belong to a scene.
 */
#include "core/TSingleton.h"

#include <gtest/gtest.h>

namespace {

class Ledger : public TSingleton<Ledger> {
public:
    int pages = 1;
    int greetings = 0;
    Ledger* foundWhenCreated = nullptr;

    // The instance must already be on record when OnCreated runs, so that asking here finds this
    // object.
    void OnCreated() override { foundWhenCreated = Instance(); }
    bool OnMessage(std::string_view name, std::string_view) override {
        greetings += name == "OnCreateInstance";
        return true;
    }
};

class Clerk : public TSingleton<Clerk> {};

/// Asks for the manager when it ends, as clean-up code does.
class Reader : public Component {
public:
    static inline bool got = false;
    void OnDestroyed() override { got = Ledger::Instance(); }
};

void GoToNextScene(World& world) {
    // Scene files come from this stub, so "Next" loads as an empty scene without touching the
    // disk.
    world.templates.readFile = [](const std::string&) {
        return std::optional<std::string>(R"({"name": "Next"})");
    };
    const Ref<SceneLoad> load = world.scenes.Load("Next");
    ASSERT_TRUE(world.RunUntil([&] { return load->IsDone(); }));
}

TEST(Singleton, IsMadeOnFirstUseAndOutlivesItsScene) {
    World world;
    EXPECT_FALSE(Ledger::HasInstance());
    const Ref<Ledger> ledger = Ledger::Instance();
    EXPECT_EQ(ledger->Object().name, "Ledger__Singleton");
    EXPECT_EQ(ledger->foundWhenCreated, ledger.Get());

    GoToNextScene(world);
    EXPECT_EQ(Ledger::Instance(), ledger.Get());
    EXPECT_EQ(ledger->greetings, 1);
    EXPECT_EQ(world.FindAll<Ledger>().size(), 1u);
}

TEST(Singleton, AdoptsWhatStandsInTheSceneWithItsValues) {
    World world;
    const LogWatch log;
    Ledger& placed = world.Create("Managers").Add<Ledger>();
    placed.pages = 300;
    EXPECT_TRUE(Ledger::HasInstance());
    EXPECT_EQ(Ledger::Instance(), &placed);
    EXPECT_EQ(log.Errors().size(), 0u);

    GoToNextScene(world);
    // 1 is the default of a fresh Ledger; the adopted one held 300.
    EXPECT_EQ(Ledger::Instance()->pages, 1) << "the placed one has gone with its scene";
}

TEST(Singleton, TheFirstOfTwoHolds) {
    World world;
    const LogWatch log;
    Clerk& first = world.Create("First").Add<Clerk>();
    world.Create("Second").Add<Clerk>();
    EXPECT_EQ(Clerk::Instance(), &first);
    // Asked twice, yet the log below holds a single complaint.
    EXPECT_EQ(Clerk::Instance(), &first);
    EXPECT_EQ(log.Errors(), std::vector<std::string>{"too mush"});
}

TEST(Singleton, IsNotMadeWhileSomethingEnds) {
    World world;
    world.Create("Reader").Add<Reader>().Object().DestroyNow();
    EXPECT_FALSE(Reader::got);
    EXPECT_TRUE(world.FindAll<Ledger>().empty());

    // Once the Ledger exists before the Reader ends, the same question finds it.
    Ledger::Instance();
    world.Create("Reader").Add<Reader>().Object().DestroyNow();
    EXPECT_TRUE(Reader::got);
}

} // namespace
