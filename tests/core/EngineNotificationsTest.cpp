/*
 * Checks how the engine's notification lists behave when handlers change them, throw or are
 * destroyed. Listeners append their names to one shared string, so its content gives both who was
 * called and in which order. MissionPass keeps its handlers after a raise, while KillShow is used
 * up by it.
 */
#include "core/FightNews.h"
#include "core/ModeNews.h"

#include <gtest/gtest.h>

namespace {

namespace Hub = EngineNotifications;

/// Writes down what reaches it, and does something then.
class Listener : public Referable {
public:
    explicit Listener(std::string name) : name(std::move(name)) {}

    void Hear() {
        heard += name;
        if (then)
            then();
    }

    // Shared by all listeners, as the order between them is what the tests compare.
    static inline std::string heard;
    std::string name;
    std::function<void()> then;
};

class EngineNotificationsTest : public testing::Test {
protected:
    std::string Raise(void (*raise)()) {
        Listener::heard.clear();
        raise();
        return Listener::heard;
    }

    Listener a{"a"}, b{"b"}, c{"c"};
};

TEST_F(EngineNotificationsTest, ARaiseFollowsTheListAsItStood) {
    for (Listener* each : {&a, &b, &c, &b})
        Hub::MissionPass.Add({each, &Listener::Hear});
    a.then = [this] {
        Hub::MissionPass.Remove({&b, &Listener::Hear});
        Hub::MissionPass.Add({&a, &Listener::Hear});
    };
    EXPECT_EQ(Raise(Hub::RaiseMissionPass), "abcb");
    // Without this the second raise would change the list again. It now holds a, b, c, a.
    a.then = nullptr;
    EXPECT_EQ(Raise(Hub::RaiseMissionPass), "abca") << "the later one of two equal handlers was removed";
}

TEST_F(EngineNotificationsTest, AnExceptionReachesTheRaiser) {
    for (Listener* each : {&a, &b})
        Hub::KillShow.Add({each, &Listener::Hear});
    a.then = [] { throw std::runtime_error("torn"); };
    Listener::heard.clear();
    EXPECT_THROW(Hub::RaiseKill(), std::runtime_error);
    EXPECT_EQ(Listener::heard, "a");
    // The exception cut the raise short before the list was emptied, so it has to be cleared by
    // hand for the next test.
    EXPECT_FALSE(Hub::IsKillShowNull());
    Hub::ClearKillShow();
}

TEST_F(EngineNotificationsTest, AKillIsShownOnce) {
    EXPECT_TRUE(Hub::IsKillShowNull());
    for (Listener* each : {&a, &b})
        Hub::KillShow.Add({each, &Listener::Hear});
    // Added during the raise, c is neither called nor kept: emptying the list takes it along.
    a.then = [this] { Hub::KillShow.Add({&c, &Listener::Hear}); };
    EXPECT_EQ(Raise(Hub::RaiseKill), "ab");
    EXPECT_TRUE(Hub::IsKillShowNull());
    EXPECT_EQ(Raise(Hub::RaiseKill), "");

    Hub::KillShow.Add({&b, &Listener::Hear});
    Hub::ClearKillShow();
    EXPECT_EQ(Raise(Hub::RaiseKill), "");

    auto gone = std::make_unique<Listener>("d");
    Hub::KillShow.Add({gone.get(), &Listener::Hear});
    gone.reset();
    EXPECT_TRUE(Hub::IsKillShowNull()) << "whoever is destroyed waits no more";
}

} // namespace
