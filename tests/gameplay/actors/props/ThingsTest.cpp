// The rules of what can be shot, on open ground.
#include "gameplay/actors/fights/FoesFixture.h"

#include "app/effects/EffectController.h"
#include "app/outlines/HighlightingCtrl.h"
#include "core/FightNews.h"
#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/props/kinds/SceneDropPropController.h"
#include "gameplay/actors/props/kinds/SceneRangePropController.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"
#include "gameplay/missions/actions/curves/CurvesController.h"
#include "gameplay/missions/actions/curves/Drop.h"

namespace {

// Puts things and people on open ground. The static helpers only write JSON text; Set stands it up
// as one cast, and Get, Hit and Link then look names up among the children of that cast. They need
// a Set before them and a name that is in it, as nothing checks for null.
class ThingsTest : public FoesTest {
protected:
    // Thing("Bin", "0, 0, 20", "Trigger", 401) gives a SceneTriggerPropController with the
    // propEntityId "401". Further settings are passed as bare JSON members without a leading
    // comma, which is added here.
    static std::string Thing(const std::string& name, const std::string& place, const std::string& kind,
                             int id, const std::string& more = "") {
        return R"({"id": ")" + name + R"(", "name": ")" + name + R"(", "position": [)" + place +
               R"(], "components": [{"type": "Scene)" + kind + R"(PropController", "propEntityId": ")" +
               std::to_string(id) + '"' + (more.empty() ? "" : ", " + more) + "}]}";
    }
    // Unlike the settings of a thing, the script is a whole component object in its own braces,
    // added behind the controller.
    static std::string Somebody(const std::string& name, const std::string& place,
                                const std::string& script = "") {
        return R"({"id": ")" + name + R"(", "name": ")" + name + R"(", "position": [)" + place +
               R"(], "components": [{"type": "NpcController", "affectedPanicLevel": "Level_1", "ifSearchCorpse": false})" +
               (script.empty() ? "" : ", " + script) + "]}";
    }
    static std::string Point(const std::string& name, const std::string& place) {
        return R"({"id": ")" + name + R"(", "name": ")" + name + R"(", "position": [)" + place + "]}";
    }
    // Only the reference to the former cast is replaced, not the cast itself. Tests that call this
    // in a loop therefore destroy the old one first, or its people and things would stay in the
    // world under the same names.
    void Set(const std::vector<std::string>& objects) {
        std::string all;
        for (const std::string& each : objects)
            all += (all.empty() ? "" : ",") + each;
        cast = &Stand(all);
    }
    template <class T = ScenePropController> T& Get(std::string_view name) const {
        return *cast->Child(name)->Get<T>();
    }
    // A damage of one is enough for things that are set without maxHp.
    void Hit(std::string_view name, float damage = 1, HitType type = HitType::Bullet) const {
        Get(name).OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, type);
    }
    // The person is the sender and the thing the receiver. The word "1" makes a link and "0" drops
    // it.
    void Link(Type type, std::string_view thing, std::string_view object, const std::string& word) const {
        EventsManager::Instance()->ThrowEvent(type, cast->Child(object), cast->Child(thing), {word});
    }
    // The living answer None, because CurHitType also remembers hits that were survived, as with
    // Lucky and the harmless pot.
    static HitType DeathOf(std::string_view name) {
        return Person(name).IsAlive() ? HitType::None : Person(name).CurHitType();
    }

    Ref<SceneObject> cast;
};

TEST_F(ThingsTest, AThingGivesWayOnceAndSomeOnlyToASplash) {
    Set({Thing("Bin", "0, 0, 20", "Trigger", 401, R"("maxHp": 10)"),
         Thing("Safe", "5, 0, 20", "Decorate", 401, R"("invincible2Player": true)"),
         Thing("Unknown", "9, 0, 20", "Range", 999)});
    Hit("Bin", 6);
    // isActive turns true when a thing gives way, so the bin still stands here with 10 - 6 = 4
    // left.
    EXPECT_FALSE(Get("Bin").isActive);
    Hit("Bin", 6);
    Hit("Bin", 6);
    // The second hit takes the last 4 and the health stops at 0. The third finds it broken, so the
    // death is told only once.
    EXPECT_EQ(Get("Bin").curHp, 0);
    EXPECT_EQ(Heard("TargetDead Bin"), 1);
    // The splash has to be last in this list, since a thing that has given way does not stand up
    // again.
    for (const HitType type : {HitType::Bullet, HitType::RPG, HitType::BulletSpread}) {
        Hit("Safe", 5, type);
        EXPECT_EQ(Get("Safe").isActive, type == HitType::BulletSpread);
    }
    EXPECT_EQ(fight->AllPropList.size(), 3u) << "also the one without a row";
    Hit("Unknown");
    Run(0.3);
    // An id without a row still gets a model, a child named "None", instead of stopping the scene.
    EXPECT_TRUE(Get("Unknown").Object().Child("None"));
}

TEST_F(ThingsTest, ADrumKillsWithinItsRadiusAndSetsOffOnlyDrums) {
    // The distances fence in a radius of 5: Near at 4.9 dies and Far at 5.1 lives. Above is about
    // 5.4 away, counting his height. Beyond is 9 from the first drum but 4 from the second, so he
    // can die only through the chain.
    Set({Thing("First", "0, 0, 20", "Range", 200), Thing("Second", "-5, 0, 20", "Range", 200),
         Thing("Box", "0, 0, 22", "Range", 201), Somebody("Near", "4.9, 0, 20"),
         Somebody("Far", "5.1, 0, 20"), Somebody("Above", "3, 4.5, 20"), Somebody("Beyond", "-9, 0, 20"),
         R"({"name": "Ghost", "position": [1, 0, 20], "components": [{"type": "NpcController", "npcEntityId": "none"}]})"});
    Hit("First");
    Run(0.08);
    EXPECT_TRUE(Person("Near").IsAlive());
    // At 0.3 seconds the first blast has killed but the second drum has not yet burst. That comes
    // in the next 0.3 seconds, so a chain goes on drum by drum.
    Run(0.22);
    EXPECT_EQ(DeathOf("Near"), HitType::Bomb);
    EXPECT_FALSE(Get("Second").isActive);
    Run(0.3);
    EXPECT_EQ(DeathOf("Beyond"), HitType::Bomb);
    // The box is only two metres from the first drum and still whole, so a blast sets off other
    // drums but not things of this kind.
    EXPECT_FALSE(Get("Box").isActive);
    for (const char* spared : {"Far", "Above", "Ghost"})
        EXPECT_TRUE(Person(spared).IsAlive()) << spared;

    // He is moved to three metres from the drum, well inside its radius, but only after the burst.
    Person("Far").GetPlace().SetPosition({0, 0, 23});
    Run(0.3);
    EXPECT_TRUE(Person("Far").IsAlive()) << "a blast is over";
    Hit("Box");
    Run(5);
    // Five seconds after the box broke, somebody put two metres from it still dies, so its harm
    // lasts where that of a drum does not.
    Person("Above").GetPlace().SetPosition({0, 0, 24});
    Run(0.3);
    EXPECT_EQ(DeathOf("Above"), HitType::Electric) << "a current stays";
}

TEST_F(ThingsTest, APotFrightensOnceAndAHarmlessOneOnlyStrikes) {
    // The offset of -1 lets both pots, which hang at z 21, come down at z 20. For the second that
    // is exactly where Lucky stands.
    const std::string falls =
        R"("dropOffsetX": 0, "dropOffsetZ": -1, "panicLevel": "Level_2", "panicRadius": 6)";
    Set({Thing("Pot", "0, 12, 21", "Drop", 100, falls),
         Thing("Soft", "20, 5, 21", "Drop", 100, falls + R"(, "damage": 0)"), Somebody("Witness", "3, 0, 20"),
         Somebody("Lucky", "20, 0, 20")});
    Hit("Pot");
    Hit("Soft");
    // The pot is still falling after 0.8 seconds: the fright belongs to the landing and not to the
    // shot, and Witness is three metres from it, within the radius of 6.
    Run(0.8);
    EXPECT_EQ(Heard("Panicked Witness Level_2"), 0);
    Run(3);
    EXPECT_EQ(Heard("Panicked Witness Level_2"), 1);
    EXPECT_LT(glm::distance(Get("Pot").GetPlace().Position(), {0, 0, 20}), 0.01f);
    EXPECT_NEAR(Get("Pot").model->place.Position().y, 0.3, 0.2) << "it lies on the ground";
    EXPECT_TRUE(Person("Lucky").IsAlive());
    // With a damage of 0 the hit is still noted on him, although it costs him nothing.
    EXPECT_EQ(Person("Lucky").CurHitType(), HitType::Collide);
}

TEST_F(ThingsTest, WhatFallsOnSomebodyStopsAtHisHeadAndComesToLieBesideHim) {
    for (const int id : {100, 101, 102}) {
        // Offsets of zero bring the thing straight down on the person below, and the rebound then
        // pushes it towards smaller z.
        Set({Thing("It", "0, 4, 20", "Drop", id,
                   R"("dropOffsetX": 0, "dropOffsetZ": 0, "reboundForce": 2.7, "reboundDir": [0, 0.45, -1])"),
             Somebody("Below", "0, 0, 20")});
        RunFrames();
        Hit("It");
        Wait("his fall", [] { return !Person("Below").IsAlive(); });
        const Place& it = Get("It").model->place;
        // Four looks over about a third of a second catch a thing that sinks through the body
        // instead of staying above the head.
        for (int look = 0; look < 4; ++look) {
            Run(0.08);
            EXPECT_GT(it.Position().y, HeadOf(Person("Below")).y) << id;
        }
        // After two more seconds it must lie low and more than a metre to the side, not on top of
        // him.
        Run(2);
        EXPECT_LT(it.Position().y, 0.5f) << id;
        EXPECT_LT(it.Position().z, 19) << id;
        cast->DestroyNow();
    }
}

TEST_F(ThingsTest, ABillboardStopsFlatAtAnyFrameRate) {
    for (const double frame : {1 / 144., 1 / 50., 1 / 20.}) {
        Set({Thing("Sign", "0, 30, 20", "Drop", 101)});
        Hit("Sign");
        // The world is stepped by hand, as the length of a frame is what varies here. The sign
        // must end with its upper edge along z, whether that takes 16 long frames or well over a
        // hundred short ones.
        for (double time = 0; time < 0.8; time += frame)
            world.Step(frame);
        EXPECT_NEAR(Get("Sign").GetPlace().Up().z, 1, 1e-4) << frame;
        cast->DestroyNow(); // in the middle of its fall
    }
    // Gives anything left over from the destroyed falls time to run, which must not reach the
    // signs that are gone.
    Run(1);
}

TEST_F(ThingsTest, LinksAreMadeDroppedAndAnsweredLate) {
    Set({Thing("Cover", "0, 0, 20", "Trap", 301), Thing("Block", "9, 0, 20", "Trigger", 402),
         Thing("Net", "15, 0, 20", "Trigger", 405), Somebody("On", "0, 0, 20"), Somebody("Off", "2, 0, 20"),
         Somebody("Leaving", "1, 0, 20")});
    // The cover gets a link of the wrong kind as well. It must ignore that one, which the count of
    // 0 for its PropTriggered shows.
    for (const char* name : {"On", "Off"}) {
        Link(Type::TrapPropLink, "Cover", name, "1");
        Link(Type::TriggerPropLink, "Cover", name, "1");
        Link(Type::TriggerPropLink, "Block", name, "1");
    }
    Link(Type::TrapPropLink, "Cover", "Leaving", "1");
    // Off lets go 0.3 seconds before the shot and is spared, while Leaving lets go just before it
    // and still falls.
    Link(Type::TrapPropLink, "Cover", "Off", "0");
    Run(0.3);
    Link(Type::TrapPropLink, "Cover", "Leaving", "0");
    Hit("Cover");
    Hit("Block");
    EXPECT_EQ(DeathOf("On"), HitType::Drop);
    EXPECT_EQ(DeathOf("Leaving"), HitType::Drop) << "with one foot on it";
    EXPECT_EQ(Heard("PropTriggered Cover"), 0);
    EXPECT_EQ(Heard("PropTriggered Block"), 2);
    // Both things are broken by now. The block answers a late link at once, which makes the third
    // event, but the broken cover takes nobody down any more.
    Link(Type::TriggerPropLink, "Block", "Off", "1");
    Link(Type::TrapPropLink, "Cover", "Off", "1");
    // The net is not shot at all: the event alone has to open it.
    Link(Type::PropTriggered, "Net", "Off", "1");
    Run(1);
    EXPECT_EQ(Heard("PropTriggered Block"), 3);
    EXPECT_TRUE(Person("Off").IsAlive());
    EXPECT_EQ(Get("Net").model->Get<animation::Animator>()->StateName(), "open");
}

TEST_F(ThingsTest, WhoLetsGoOfWhatHeLeansOnFallsWithItForAMomentAndWithARailingUntilHeIsAStepAway) {
    for (const int id : {300, 302}) {
        // Four ways to lean: Leaving lets go at the last moment, Turned half a second earlier but
        // stays a step away, Gone also walks off, and Never makes no link at all.
        Set({Thing("It", "0, 0, 20", "Trap", id), Somebody("Leaving", "0, 0, 21"),
             Somebody("Turned", "1, 0, 21"), Somebody("Gone", "3, 0, 20"), Somebody("Never", "-3, 0, 20")});
        for (const char* name : {"Leaving", "Turned", "Gone"})
            Link(Type::TrapPropLink, "It", name, "1");
        for (const char* name : {"Turned", "Gone"})
            Link(Type::TrapPropLink, "It", name, "0");
        Person("Gone").GetPlace().SetPosition({4, 0, 20});
        Run(0.5);
        // For Never this drops a link that was not made, and that must not count as having just
        // let go.
        for (const char* name : {"Leaving", "Never"})
            Link(Type::TrapPropLink, "It", name, "0");
        Hit("It");
        EXPECT_EQ(DeathOf("Leaving"), HitType::Drop) << id;
        // The railing 302 takes whoever is still near, even half a second after he let go. With
        // 300 that time is enough to be spared.
        EXPECT_EQ(Person("Turned").IsAlive(), id == 300);
        EXPECT_TRUE(Person("Gone").IsAlive() && Person("Never").IsAlive()) << id;
        cast->DestroyNow();
    }
}

TEST_F(ThingsTest, WhoHasHisFeetOnACoverOrABoardFallsWithItAndIsGoneBelowACover) {
    // The number is how far from the middle one still stands on the thing. For 301, On at -0.4
    // falls and Beside at 0.8 does not; for 303 the places are -1.3 and 1.7. Above is over the
    // middle but two metres up. Nobody is linked here, so the place alone decides.
    for (const auto& [id, farthest] : {std::pair(301, 0.4f), {303, 1.3f}}) {
        Set({Thing("It", "0, 0, 20", "Trap", id), Somebody("On", std::to_string(-farthest) + ", 0, 20"),
             Somebody("Beside", std::to_string(farthest + 0.4f) + ", 0, 20"), Somebody("Above", "0, 2, 20")});
        Hit("It");
        EXPECT_EQ(DeathOf("On"), HitType::Drop) << id;
        EXPECT_TRUE(Person("Beside").IsAlive() && Person("Above").IsAlive()) << id;
        Run(1.5);
        // Whoever falls with the cover is no longer to be seen after 1.5 seconds, while the board
        // leaves its victim in view.
        EXPECT_EQ(Person("On").Model()->Object().IsActive(), id != 301);
        cast->DestroyNow();
    }
}

TEST_F(ThingsTest, WhoStoodBehindSomebodyWhereTheWayIsGoneGoesOnOnceHeHasFallen) {
    // Second is to walk to z 10 and then over the board to 16. First stands at 9.5 in his way, and
    // the board is broken before the walk begins.
    Set({Thing("Board", "0, 0, 13", "Trap", 303), Somebody("First", "0, 0, 9.5"),
         Somebody("Second", "0, 0, 5", R"({"type": "Move", "moveActions": [{
            "triggerEvents": [{"eventType": "LevelStart"}], "heldUpEvents": [{"eventType": "ReachEndPoint"}],
            "waypoints": [{"point": [0, 0, 10]}, {"point": [0, 0, 16], "thing": "@Board"}]}]})")});
    Hit("Board");
    Throw(Type::LevelStart);
    Run(6);
    // He waits about 0.7 behind First instead of pushing through him or giving up already.
    EXPECT_NEAR(Person("Second").GetPlace().Position().z, 8.8f, 0.1f);
    Fell(Person("First"));
    Run(3);
    // Once First has fallen he moves on, past 9.4, up to where the way ends.
    EXPECT_GT(Person("Second").GetPlace().Position().z, 9.4f);
    Run(12);
    EXPECT_EQ(Heard("ReachEndPoint "), 1) << "he gives up";
}

TEST_F(ThingsTest, RingsLieFlatAroundTheirThingsUntilTheseBurst) {
    for (const auto& [id, index] : {std::pair(200, 0), {200, 1}, {201, 0}, {202, 0}}) {
        Set({Thing("It", "0, 0, 20", "Range", id,
                   R"("damageRadius": 3, "modelIndex": )" + std::to_string(index))});
        // An odd turn of the thing shows whether the ring takes its place and size but not its
        // tilt.
        Get("It").GetPlace().SetAngles({0, 137, 0});
        EngineNotifications::RaiseGpsUsed();
        // Raised a second time, the call must not lay a second ring: exactly one is expected
        // below.
        EngineNotifications::RaiseGpsUsed();
        RunFrames(2);
        std::vector<EffectController*> rings = world.FindAll<EffectController>();
        std::erase_if(rings, [](const auto* effect) { return !effect->Object().name.ends_with("Ring"); });
        ASSERT_EQ(rings.size(), 1u) << id;
        const Transform& ring = rings.front()->GetPlace().World();
        EXPECT_GT(ring.Up().y, 0.9999f) << id;
        EXPECT_LT(glm::distance(ring.position, {0, 0.1f, 20}), 0.01f) << id;
        // The scale equals the damageRadius set above, so the ring shows how far the harm reaches.
        EXPECT_EQ(ring.scale.x, 3);
        EXPECT_TRUE(Get("It").hlCtrl->IsShown());
        Hit("It");
        // The ring and the highlight go in the same call as the hit, with no frame between.
        EXPECT_FALSE(rings.front()->IsActive() || Get("It").hlCtrl->IsShown());
        cast->DestroyNow();
    }
}

TEST_F(ThingsTest, NoBulletEndsWhereABrokenThingHasStood) {
    for (const auto& [id, height] : {std::pair(400, 0.1f), {401, 0.7f}, {402, 0.9f}}) {
        Set({Thing("It", "0, 0, 20", "Trigger", id)});
        // Looks along a line through the place of the thing, with the mask of the player's own
        // shots. The height differs for each id, so that the line meets the thing while it stands.
        const auto isInTheWay = [&] {
            return !physics::PhysicsWorld::Current()
                        .Between({0, height, 15}, {0, height, 25}, Player().shootMask)
                        .empty();
        };
        EXPECT_TRUE(isInTheWay()) << id;
        Hit("It");
        RunFrames(2);
        EXPECT_FALSE(isInTheWay()) << id;
        cast->DestroyNow();
    }
}

TEST_F(ThingsTest, ABoardThatLiesOnTheGroundBreaksToo) {
    Set({Thing("Board", "0, 0, 20", "Trap", 303)});
    // The line ends at 0.03, just above the ground, so that it finds the board but not the ground
    // below it. Both sides are probed, as the halves could break apart differently.
    const auto bridges = [&](float x) {
        return !physics::PhysicsWorld::Current()
                    .Between({x, 1, 20}, {x, 0.03f, 20}, Player().shootMask)
                    .empty();
    };
    EXPECT_TRUE(bridges(-0.75f) && bridges(0.75f));
    Hit("Board");
    Run(2);
    EXPECT_FALSE(bridges(-0.75f) || bridges(0.75f));
}

TEST_F(ThingsTest, ARailingComesToLieOnTheGroundHoweverDeepThatIs) {
    // The same railing stands once on the ground and once five metres up. Both times the rails
    // must end near height 0, pushed more than half a metre towards smaller z.
    for (const float height : {0.f, 5.f}) {
        Set({Thing("Railing", "0, " + std::to_string(height) + ", 20", "Trap", 302,
                   R"("forceProp": [0, 0, -110])")});
        Hit("Railing");
        Run(2.5);
        const SceneObject& rails = *Get("Railing").model->Child("Rails");
        EXPECT_TRUE(rails.IsActive());
        EXPECT_NEAR(rails.place.Position().y, 0, 0.1f) << height;
        EXPECT_LT(rails.place.Position().z, 19.5f) << height;
        cast->DestroyNow();
    }
}

TEST_F(ThingsTest, ABrokenThingSendsNobodyIn) {
    Set({Somebody("Pattern", "0, 0, 90"),
         R"({"name": "Hatch", "position": [0, 0, 20], "components": [
           {"type": "SceneTrapPropController", "propEntityId": "301"}, {"type": "Spawn", "spawnActions": [
             {"triggerEvents": [{"eventType": "LevelStart"}], "allNpcList": ["@Pattern"]}]}]})"});
    // The hatch must be broken before the event. The list then holds the pattern alone, so no copy
    // was sent in.
    Hit("Hatch");
    Throw(Type::LevelStart);
    RunFrames(4);
    EXPECT_EQ(fight->AllNpcList.size(), 1u);
}

TEST_F(ThingsTest, FoesBreakThingsToo) {
    Set({Thing("Bottle", "0, 0, 25", "Trigger", 400, R"("maxHp": 500)"),
         Thing("Bin", "58, 0, 20", "Trigger", 401),
         R"({"use": "levels/PistolFoe", "position": [0, 0, 20], "components": [{"type": "Kill", "killActions": [
           {"type": "Prop", "killTargets": [{"obj": "@Bottle"}], "completeEvents": [{"eventType": "ReachEndPoint"}]}]}]})",
         Somebody("Carrier", "50, 0, 20",
                  R"({"type": "Bomb", "bombActions": [{"triggerEvents": [{"eventType": "LevelStart"}]}]})")});
    // The foe's order has no trigger event, so he is roused by this panic. The event after it
    // starts the carrier's bomb, which stands 50 metres to the side and reaches the bin 8 metres
    // from it.
    fight->CreatePanic({0, 0, 20}, 3, PanicLevel::Level_2);
    Throw(Type::LevelStart);
    Wait(
        "his order to end", [&] { return Heard("ReachEndPoint PistolFoe") == 1; }, 8);
    EXPECT_TRUE(Get("Bottle").isActive && Get("Bin").isActive);
}

// --- Arcs

TEST_F(ThingsTest, EachArcGoesOnOnceAFrameWhateverCallbacksDo) {
    CurvesController& curves = *CurvesController::Instance();
    SceneObject &gone = world.Create("Gone"), &slow = world.Create("Slow"), &late = world.Create("Late");
    const glm::vec3 start(0), middle(30, 0, 0), end(60, 0, 0); // a metre a frame
    int calls = 0;
    // An arc of no length ends at once, and its callback starts another while the arcs are being
    // worked through. Adding to them at that moment must neither skip one nor move one twice.
    curves.DoCurve(gone, start, middle, end, 0,
                   [&] { curves.DoCurve(late, start, middle, end, 1, [&] { ++calls; }); });
    curves.DoCurve(slow, start, middle, end, 1, [&] { ++calls; });
    // The object is gone before its arc has moved. The callback must run all the same, or late
    // would stay at 0.
    gone.DestroyNow();
    world.Step(0);
    RunFrames(2);
    // Slow has gone two metres in two frames. Late is one behind, because its arc was begun only
    // during one of them.
    EXPECT_NEAR(slow.place.Position().x, 2, 0.01);
    EXPECT_NEAR(late.place.Position().x, 1, 0.01);

    // The callback clears all arcs while they are worked through. No other callback may run after
    // that, neither that of late nor those of the longer arcs begun above, although 1.5 seconds
    // would be enough for them.
    curves.DoCurve(slow, start, middle, end, 0, [&] { curves.ClearCurveElements(); });
    curves.DoCurve(late, start, middle, end, 0, [&] { ++calls; });
    Run(1.5);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(slow.place.Position(), end);
}

TEST_F(ThingsTest, AJumperKnowsNoFearAndTheDeadTakeNoLandingPose) {
    const std::string jump =
        R"({"type": "Jump", "jumpActions": [{"triggerEvents": [{"eventType": "LevelStart"}],
        "jumpAnimId": "1001", "middlePoint": "@Over", "endPoint": "@End", "endAnimId": "1003", "endWaitTime": 0.3,
        "completeEvents": [{"eventType": "ReachEndPoint"}]}]})";
    Set({Point("Over", "2, 4, 20"), Point("End", "4, 0, 20"), Somebody("Quick", "0, 0, 20", jump),
         Somebody("Shot", "0, 0, 22", jump)});
    Throw(Type::LevelStart);
    Run(0.5);
    // Halfway along the curve the height is half that of the middle point at 4, as both ends lie
    // at 0. So the jump takes one second.
    EXPECT_NEAR(Person("Quick").GetPlace().Position().y, 2, 0.05);
    Fell(Person("Shot"));
    fight->CreatePanic({}, 100, PanicLevel::Level_3);
    // The panic reaches him in the air and must not break off the jump. The same panic takes hold
    // below, after he has landed and completed.
    EXPECT_FALSE(Person("Quick").EffectedPanic());
    Run(1);
    EXPECT_EQ(Heard("ReachEndPoint Quick"), 1);
    // A man shot in the air is still carried to the end of the arc, but he keeps the jumping pose
    // instead of taking 1003.
    EXPECT_EQ(Person("Shot").GetPlace().Position(), glm::vec3(4, 0, 20));
    EXPECT_EQ(Person("Shot").CurAnimId(), "1001");
    fight->CreatePanic({}, 100, PanicLevel::Level_3);
    EXPECT_TRUE(Person("Quick").EffectedPanic());
}

TEST_F(ThingsTest, ADropKillsOnlyWithALandingAndNeedsItsEnd) {
    const LogWatch log;
    const auto drop = [](const std::string& more) {
        return R"({"type": "Drop", "triggerEvents": [{"eventType": "TargetFall"}], "completeEvents": [{"eventType": "ReachEndPoint"}])" +
               more + "}";
    };
    // The three differ only in how their drop ends: with a point and a landing pose, with a point
    // alone, and with neither. The pose 502 makes the fall deadly, and without an end point the
    // drop is refused.
    Set({Point("End", "0, 0, 20"),
         Somebody("Hard", "0, 5, 22", drop(R"(, "endPoint": "@End", "endAnimId": "502")")),
         Somebody("Soft", "2, 5, 22", drop(R"(, "endPoint": "@End")")),
         Somebody("Lost", "4, 5, 22", drop(""))});
    Throw(Type::TargetFall, "Lost");
    Run(1.3);
    EXPECT_EQ(DeathOf("Hard"), HitType::Drop);
    EXPECT_TRUE(Person("Soft").IsAlive());
    EXPECT_EQ(Heard("ReachEndPoint "), 1) << "the survivor's, and without a sender, as authored";
    EXPECT_TRUE(log.Has("Drop endPoint null!=>Lost"));
    // The refused drop has not begun at all, so he does not hang in a state that nothing would
    // end.
    EXPECT_EQ(Get<Drop>("Lost").state, Drop::State::None);
}

TEST_F(ThingsTest, ALadderTakesOnlyThoseWhoStillClimb) {
    const std::string climb =
        R"({"type": "Climb", "climbActions": [{"triggerEvents": [{"eventType": "LevelStart"}],
        "prop": "@Ladder", "waypoints": [{"point": "@Top", "moveAnimId": "701"}]}]})";
    // Both get the same order, but Up has one metre to go and Below four. When the ladder breaks
    // after 1.5 seconds the first has arrived and lives, while the second is still on it and
    // falls.
    Set({Thing("Ladder", "0, 0, 20", "Trap", 300), Point("Top", "0, 4, 20"),
         Somebody("Up", "0, 3, 20", climb), Somebody("Below", "0, 0, 20", climb)});
    Throw(Type::LevelStart);
    Run(1.5);
    Hit("Ladder");
    EXPECT_TRUE(Person("Up").IsAlive());
    EXPECT_EQ(DeathOf("Below"), HitType::Drop);
}

} // namespace
