/*
 * Checks the script that shows emoji signs over an actor when events arrive. Actor builds an
 * object with one action started by StartEffect, Throw sends an event for one actor, and Seen runs
 * the world and writes down which sign is visible each second. The tests compare such strings to
 * pin the order of signs, time limits, delays and the events that end a show. Bubbles come from
 * the shared pool, so one that an actor has given up may already belong to another.
 */
#include "app/effects/EffectsFixture.h"
#include "core/FightNews.h"

using enum EventsManager::EventType;

namespace {

constexpr int Surprise = 1, Question = 2, Anger = 3;
constexpr auto Names = std::to_array<std::string_view>({"", "Surprise", "Question", "Anger"});

class EffectScriptTest : public EffectsTest {
protected:
    /// Shows these signs, a second each, when the event comes.
    Effect& Actor(std::vector<Effect::EffectParam> signs, float time = 100) {
        SceneObject& object = world.Create("Guard");
        // Kept inactive until its actions are filled in, so that the script does not wake up with
        // an empty list. The step after activation lets it get ready for events.
        object.SetActive(false);
        auto& script = object.Add<Effect>();
        script.effectActions = {
            {.triggerEvents = {{StartEffect, {}, {}, {}}},
             .effectElement = {.type = Effect::Type::Emoji, .time = time, .effectParams = std::move(signs)}}};
        object.SetActive(true);
        world.Step(0.1);
        return script;
    }
    // This would hide the fixture's Sign(), which reads the visible sign; the using-declaration
    // below brings that one back as an overload.
    static Effect::EffectParam Sign(int id, bool once = false) {
        return {.once = once, .id = id, .duration = 1};
    }
    using EffectsTest::Sign;
    static void Throw(EventsManager::EventType event, const Component& actor) {
        EventsManager::Instance()->ThrowEvent(event, nullptr, &actor.Object());
    }
    /// What is seen in the middle of each of the next seconds: "SSQ." with a dot for nothing.
    std::string Seen(int seconds) {
        std::string seen;
        for (int i = 0; i < seconds; ++i) {
            // Looks at 0.5, 1.5, 2.5 and so on, far from the whole seconds at which signs change,
            // so that a frame more or less does not matter.
            world.Run(0.5, 0.02);
            const std::string sign = Sign();
            seen += sign.empty() ? '.' : sign[0];
            world.Run(0.5, 0.02);
        }
        return seen;
    }
};

} // namespace

TEST_F(EffectScriptTest, SignsFollowEachOtherUntilTheTimeIsOver) {
    struct Case {
        std::vector<Effect::EffectParam> signs;
        float time;
        std::string seen;
    };
    // A limit of 5.9 lets the sixth look at 5.5 still see a sign, but not the one at 6.5; 2.9
    // gives three in the same way. Signs marked once drop out after the first round: "SQA" goes on
    // as "QAQA". If all are marked once, the show ends on reaching the last: two give "S" and one
    // gives nothing.
    for (const auto& [signs, time, seen] :
         std::vector<Case>{{{Sign(Surprise), Sign(Question), Sign(Anger)}, 5.9f, "SQASQA.."},
                           {{Sign(Surprise, true), Sign(Question), Sign(Anger)}, 100, "SQAQAQAQ"},
                           {{Sign(Surprise, true), Sign(Question, true)}, 100, "S......."},
                           {{Sign(Anger)}, 2.9f, "AAA....."},
                           {{Sign(Anger, true)}, 100, "........"},
                           {{}, 100, "........"}}) {
        Effect& actor = Actor(signs, time);
        Throw(StartEffect, actor);
        EXPECT_EQ(Seen(8), seen);
        // Signs are read from the whole world, so the actor of one case must be gone before the
        // next begins.
        actor.Object().DestroyNow();
        world.Step(0.02);
    }
}

TEST_F(EffectScriptTest, OnlyItsOwnEventsStartAndStopIt) {
    Effect &actor = Actor({Sign(Surprise)}), &other = Actor({Sign(Question)});
    Throw(StartEffect, actor);
    EXPECT_EQ(Seen(1), "S");
    Throw(StopEffect, other);
    EXPECT_EQ(Sign(), "Surprise");
    Throw(StopEffect, actor);
    EXPECT_EQ(Sign(), "");
    Throw(StartEffect, actor);
    // The result does not matter here; the second passes so that the sign is up before the next
    // event.
    Seen(1);
    Throw(TargetDead, actor);
    EXPECT_EQ(Sign(), "");
    Throw(StartEffect, actor);
    Seen(1);
    // The second argument is the new state. Entering Sniping leaves the sign alone, entering
    // KillCam removes it.
    EngineNotifications::RaiseMissionStateChanged(MissionState::Briefing, MissionState::Sniping);
    EXPECT_EQ(Sign(), "Surprise");
    EngineNotifications::RaiseMissionStateChanged(MissionState::Sniping, MissionState::KillCam);
    EXPECT_EQ(Sign(), "");
}

TEST_F(EffectScriptTest, ABubbleThatWasHandedOnIsLeftAlone) {
    Effect &actor = Actor({Sign(Surprise)}), &other = Actor({Sign(Question)});
    Throw(StartEffect, actor);
    Seen(1);
    Throw(StopEffect, actor);
    // The other actor now gets the bubble that the first gave back. When the first starts again it
    // must take a new one instead of its old reference, hence two controllers in the end.
    Throw(StartEffect, other);
    EXPECT_EQ(Seen(1), "Q");
    Throw(StartEffect, actor);
    world.Run(0.2);
    EXPECT_EQ(world.FindAll<EffectController>().size(), 2u);
}

TEST_F(EffectScriptTest, TheDelayCountsOnce) {
    Effect& actor = Actor({Sign(Surprise)}, 0.9f);
    // The time runs from the end of the delay: the sign stands from 2 to 2.9 and is caught by the
    // look at 2.5. A second start shows it at once, without the delay.
    actor.effectActions[0].delay = 2;
    Throw(StartEffect, actor);
    EXPECT_EQ(Seen(4), "..S.");
    Throw(StartEffect, actor);
    EXPECT_EQ(Seen(1), "S");
}

TEST_F(EffectScriptTest, TheActorMayBeDeadOrGoneWhenItsTurnComes) {
    Effect& actor = Actor({Sign(Surprise)});
    // The check is a static hook shared by all tests, so the old one is kept and put back below.
    const auto isAble = std::exchange(Effect::isActorAble, [](const SceneObject&) { return false; });
    Throw(StartEffect, actor);
    EXPECT_EQ(Seen(1), ".");
    Effect::isActorAble = isAble;
    Throw(StartEffect, actor);
    // Destroyed after the event but before the next frame, so the script must not touch the actor
    // on its turn.
    actor.Object().DestroyNow();
    EXPECT_EQ(Seen(1), ".");
}
