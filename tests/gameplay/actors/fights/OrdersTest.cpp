/*
 * Plays whole fights against foes and bystanders whose scenes are written as JSON text. A test
 * first stands its cast up, then starts it with an event or a panic, lets simulated seconds pass
 * and reads poses, health and the events the fight has heard. The order matters: whoever is to be
 * dead, healed or listened to must be so before the event is thrown. Times are part of the rules
 * checked, so a changed delay in an order or a template can break a test whose logic still holds.
 */
#include "FoesFixture.h"

#include "app/GameController.h"
#include "engine/base/Log.h"

#include <ranges>

namespace {

// One foe to be tested. The name is joined into the template path, so "Pistol" loads
// "levels/PistolFoe", and it also ends the test's name, where GoogleTest takes only letters,
// digits and underscores and wants no duplicates. The place is a JSON array kept as text.
struct Kind {
    const char* name;
    const char* place;
    const char* warning; ///< the pose before the harm
    bool hasTracers;
};

// GoogleTest finds this by argument-dependent lookup, so it must stay in the namespace of Kind.
// Without it a failed case would be shown as raw bytes.
void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }

class EachFoeTest : public FoesTest, public testing::WithParamInterface<Kind> {};

TEST_P(EachFoeTest, ShowsHisWeaponLongBeforeItKills) {
    const Kind& kind = GetParam();
    // One side has to be a std::string, as two char pointers would be compared by address and not
    // by their text.
    const bool cuts = kind.name == std::string("Blade");
    // The last piece closes the foe's object in either case: the blade gets a Kill component aimed
    // at Nora and then the brace, the others the brace alone.
    Stand(
        std::string(
            R"({"id": "nora", "name": "Nora", "position": [0, 0, 22], "components": [{"type": "NpcController"}]},
        {"name": "Foe", "angles": [0, 180, 0], "use": "levels/)") +
        kind.name + R"(Foe", "position": )" + kind.place +
        (cuts ? R"(, "components": [{"type": "Kill", "killActions": [{"killTargets": [{"obj": "@nora"}]}]}]})"
              : "}"));
    NpcController& foe = Person("Foe");
    const NpcController& nora = Person("Nora");
    // The blade's order names no trigger event, and the others have no order added here, so it is
    // this panic that rouses the foe.
    fight->CreatePanic({}, 100, PanicLevel::Level_2);
    Run(1.5);
    EXPECT_EQ(foe.CurAnimId(), kind.warning);
    EXPECT_TRUE(foe.Model()->curPropCtrl->PropModel()->IsActive());
    EXPECT_EQ(Lost(), 0);
    // With the 1.5 seconds before, the victim has to live through 7.9 seconds, and then has 15
    // more in which to die.
    Run(6.4);
    // The blade is sent against Nora, while the other foes go for the player, so the life to watch
    // depends on the kind.
    const auto lives = [&] { return cuts ? nora.IsAlive() : Player().IsAlive(); };
    EXPECT_TRUE(lives());
    Wait(
        "the end", [&] { return !lives(); }, 15);
    EXPECT_EQ(!world.FindAll<NpcBullet>(true).empty(), kind.hasTracers);
    // Whoever carries the bomb dies of his own attack; a foe of another type must outlive his
    // victim.
    EXPECT_EQ(foe.IsAlive(), foe.npcType != NpcType::Bomb);
}

// The empty first argument leaves out the prefix, and the lambda puts the kind's name in place of
// a number, so a case is called "EachFoeTest.ShowsHisWeaponLongBeforeItKills/Blade".
INSTANTIATE_TEST_SUITE_P(
    , EachFoeTest,
    testing::Values(Kind{"Blade", "[0, 0, 30]", "140", false}, Kind{"Pistol", "[3, 0, 30]", "119", true},
                    Kind{"Rifle", "[3, 0, 30]", "118", true}, Kind{"Sniper", "[3, 0, 30]", "118", true},
                    Kind{"Launcher", "[3, 0, 12]", "120", false}, Kind{"Parcel", "[0, 4, 2]", "141", false}),
    [](const auto& each) { return each.param.name; });

TEST_F(FoesTest, AKillerTakesHisTargetsInTurn) {
    Stand(R"({"id": "dead", "name": "Dead", "components": [{"type": "NpcController"}]},
        {"id": "above", "name": "Above", "position": [20, 9, 1], "components": [{"type": "NpcController"}]},
        {"id": "far", "name": "Far", "position": [20, 0, 12], "components": [{"type": "NpcController"}]},
        {"name": "Killer", "position": [20, 0, 0], "components": [{"type": "NpcController"},
          {"type": "Kill", "killActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "type": "Npc",
            "killTargets": [{"obj": "@dead"}, {"obj": "@above"}, {"obj": "@far"}], "nearAnimId": "201",
            "killAnimId": "303", "completeEvents": [{"eventType": "ReachEndPoint"}]}]}]})");
    // He has to fall before the order starts. The first target is then dead already, and the
    // killer must pass over him instead of waiting for a death that has happened.
    Fell(Person("Dead"));
    const Place& killer = Person("Killer").GetPlace();
    Throw(Type::LevelStart);
    // Nine up and one along makes a distance of about 9.06, so the killer strikes from where he
    // stands. His z is read right after, before he sets off for the next target.
    Wait(
        "the one on the balcony", [] { return !Person("Above").IsAlive(); }, 0.5);
    EXPECT_EQ(killer.Position().z, 0);
    Wait(
        "the end", [&] { return Heard("ReachEndPoint Killer") == 1; }, 4);
    EXPECT_FALSE(Person("Far").IsAlive());
    // Far stands at 12 and the killer stops at 2, which is ten short of him: he goes only as near
    // as he needs to.
    EXPECT_NEAR(killer.Position().z, 2, 0.1f);
    EXPECT_EQ(Person("Killer").CurAnimId(), "101");
}

TEST_F(FoesTest, AThirdKillerGoesAroundTheTwoWhoStrikeAlready) {
    // Builds one killer with a comma in front, so that the results can be strung together behind
    // Nora. The killers differ only in name and place.
    const auto killer = [](const std::string& name, float x, const std::string& z) {
        return R"(, {"name": ")" + name + R"(", "position": [)" + std::to_string(x) + ", 0, " + z +
               R"(], "components": [{"type": "NpcController", "meleeAtk": 0},
            {"type": "Kill", "killActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "type": "Npc",
              "killTargets": [{"obj": "@nora"}], "nearAnimId": "207", "killAnimId": "309", "attackRadius": 1.2}]}]})";
    };
    // The first two are within their attack radius of 1.2 at each gap: 1.05 along and half the gap
    // across give about 1.09, 1.12 and 1.19. So they strike at once and stand in the way of the
    // third, who comes from three metres behind.
    for (const float apart : {0.6f, 0.8f, 1.1f}) {
        SceneObject& cast = Stand(
            R"({"id": "nora", "name": "Nora", "position": [0, 0, 20], "components": [{"type": "NpcController"}]})" +
            killer("First", -apart / 2, "18.95") + killer("Second", apart / 2, "18.95") +
            killer("Third", 0.01f, "17"));
        // She has to outlast the blows of the first two for up to eight seconds, or the third
        // would have nobody left to strike.
        Person("Nora").curHp = 1e6f;
        Throw(Type::LevelStart);
        // 309 is the killAnimId of the order, so this pose shows that he has found a place to
        // strike from and not merely come near.
        Wait(
            "the third one", [] { return Person("Third").CurAnimId() == "309"; }, 8);
        // The next round uses the same names again, and Person looks people up by name.
        cast.DestroyNow();
    }
}

TEST_F(FoesTest, AnOrderWithoutTargetsCompletesOrIsRefused) {
    // The order's type serves as the person's name too, so the events and log lines of the two can
    // be told apart.
    const auto order = [](const std::string& type) {
        return R"({"name": ")" + type + R"(", "components": [{"type": "NpcController"}, {"type": "Kill",
            "killActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "type": ")" +
               type + R"(", "completeEvents": [{"eventType": "ReachEndPoint"}]}]}]})";
    };
    Stand(order("Npc") + "," + order("Prop"));
    // The watch has to stand before the event, since the refusals are logged while the orders
    // start.
    const LogWatch log;
    GameController::Instance()->missionType = MissionType::Agent;
    Throw(Type::LevelStart);
    Run(0.2);
    EXPECT_TRUE(log.Has("Kill Npc null!=>Npc"));
    EXPECT_TRUE(log.Has("Kill Prop null!=>Prop"));
    EXPECT_EQ(Heard("ReachEndPoint Prop"), 0) << "among endless enemies he goes on looking";
    // No second event is thrown: the order still under way must notice the changed mission type by
    // itself and complete.
    GameController::Instance()->missionType = MissionType::Main;
    Run(0.2);
    EXPECT_EQ(Heard("ReachEndPoint Prop"), 1);
    EXPECT_EQ(Heard("ReachEndPoint Npc"), 0);
}

TEST_F(FoesTest, WhoFallsAsHeFiresHitsByTheClockAlone) {
    // Each row holds the kind, the pose in which he fires and the health the player loses although
    // the foe is killed. The pistol's 12 still arrive after his fall, while the sniper and the
    // launcher do no harm.
    const std::tuple<std::string, std::string, float> cases[]{
        {"Pistol", "303", 12}, {"Sniper", "301", 0}, {"Launcher", "312", 0}};
    for (const auto& [kind, firing, lost] : cases) {
        // Lost would otherwise still count what the pistol took in the first round.
        Player().AddHpAll();
        auto& foe = *Stand(R"({"position": [0, 0, 12], "use": "levels/)" + kind + R"(Foe"})")
                         .GetBelow<NpcController>();
        foe.TryEffectedByPanic(PanicLevel::Level_2, {});
        Wait(
            kind, [&] { return foe.CurAnimId() == firing; }, 4);
        // The launcher is killed in the very frame that shows his firing pose, the others two
        // frames later.
        if (kind != "Launcher")
            RunFrames(2);
        // His whole remaining health is dealt as damage, so one hit is enough whatever the
        // template gives him.
        foe.OnHit(foe.curHp, {}, nullptr, 0, {}, HitPos::Body, HitType::Gas);
        Run(1);
        EXPECT_EQ(Lost(), lost) << kind;
        EXPECT_EQ(Flying<NpcMissileCtrl>(), 0);
        EXPECT_EQ(foe.CurAnimId(), "507") << kind << " has got up again";
    }
}

TEST_F(FoesTest, AParcelGoesOffOnceAlsoOnTheDead) {
    for (const bool isDead : {false, true}) {
        // The list of heard events grows over both rounds, and the count of one below would be two
        // in the second.
        fight->heard.clear();
        SceneObject& cast = Stand(R"(
            {"name": "Near", "position": [50, 0, 9.5], "components": [{"type": "NpcController"}]},
            {"name": "Far", "position": [50, 0, 10.5], "components": [{"type": "NpcController"}]},
            {"name": "Ghost", "position": [50, 0, 1], "components": [{"type": "NpcController", "npcEntityId": "none"}]},
            {"name": "Carrier", "position": [50, 0, 0], "components": [{"type": "NpcController", "maxHp": 300},
              {"type": "Bomb", "bombActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "originWaitTime": 0.2,
                "originAnimId": "141", "completeEvents": [{"eventType": "ReachEndPoint"}]}]}]})");
        // Both rounds use the same names, so people are looked up within this round's cast and not
        // in the whole world.
        const auto npc = [&](const char* name) { return cast.Child(name)->Get<NpcController>(); };
        if (isDead)
            Fell(*npc("Carrier"));
        // The second event comes after the wait of 0.2 seconds has run out, so it meets a parcel
        // that has gone off already.
        for (int trigger = 0; trigger < 2; ++trigger) {
            Throw(Type::LevelStart);
            Run(0.4);
        }
        EXPECT_EQ(npc("Carrier")->CurAnimId(), isDead ? "101" : "141");
        EXPECT_FALSE(npc("Carrier")->IsAlive());
        // Near at 9.5 loses ten, once and not twice, and Far at 10.5 loses nothing, so the blast
        // ends between them. The ghost is only one metre away and is spared for his entity id.
        EXPECT_EQ(npc("Near")->curHp, 90);
        EXPECT_EQ(npc("Far")->curHp, 100);
        EXPECT_EQ(npc("Ghost")->curHp, 100);
        EXPECT_EQ(Heard("ReachEndPoint Carrier"), 1);
    }
    EXPECT_EQ(Lost(), 0);
}

TEST_F(FoesTest, ABladeHitsByTheClockAlone) {
    SceneObject& cast = Stand(R"(
        {"id": "nora", "name": "Nora", "position": [0, 0, 12], "components": [{"type": "NpcController"}]},
        {"name": "Blade", "position": [0.5, 0, 12], "use": "levels/BladeFoe", "components": [
          {"type": "Kill", "killActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "originWaitTime": 0,
            "killTargets": [{"obj": "@nora"}]}]}]})");
    const NpcController& nora = *cast.Child("Nora")->Get<NpcController>();
    Throw(Type::LevelStart);
    // Nora must have lost more than 30 by now and still live; four seconds later she must be dead.
    // The two checks fence in the pace of the blows from both sides.
    Run(4.5);
    EXPECT_LT(nora.curHp, 70);
    EXPECT_GT(nora.curHp, 0);
    Run(4);
    EXPECT_FALSE(nora.IsAlive());
}

TEST_F(FoesTest, WavesFollowEachOtherAndKnowThePeopleOfTheirLevel) {
    SceneObject& cast = Stand(R"(
        {"id": "nora", "name": "Nora", "position": [0, 0, 60], "components": [{"type": "NpcController"}]},
        {"id": "a", "name": "A", "position": [1, 0, 0], "use": "levels/BladeFoe", "components": [
          {"type": "Kill", "killActions": [{"originWaitTime": 0, "killTargets": [{"obj": "@nora"}]}]}]},
        {"id": "b", "name": "B", "position": [2, 0, 0], "components": [{"type": "NpcController"}]},
        {"id": "gate", "name": "Gate", "position": [0, 0, 30]},
        {"name": "Spawner", "components": [{"type": "Spawn", "spawnActions": [{
          "triggerEvents": [{"eventType": "LevelStart"}], "allNpcList": ["@a", "@b"], "spawnContainer": "@gate",
          "maxWave": 2, "minNpcCount": 5, "spawnInterval": 1}]}]})");
    const SceneObject& gate = *cast.Child("Gate");
    // Nora is the first controller of the cast and is skipped, as she is the target of the waves.
    // The patterns A and B are not felled either, which the check on B below confirms.
    const auto fellAll = [&] {
        std::ranges::for_each(cast.GetAll<NpcController>() | std::views::drop(1),
                              [](auto* npc) { Fell(*npc); });
    };
    // The second event finds the first wave alive and must not add another: two children and not
    // four.
    for (int trigger = 0; trigger < 2; ++trigger) {
        Throw(Type::LevelStart);
        Run(0.2);
    }
    ASSERT_EQ(gate.ChildCount(), 2u);
    // A copy keeps its pattern's offset from the container: the gate at (0, 0, 30) plus B's own
    // (2, 0, 0).
    EXPECT_EQ(gate.Child("B")->place.Position(), glm::vec3(2, 0, 30));
    EXPECT_EQ(Heard("NpcSpawned B"), 1);
    // The copy hangs below the gate, yet the "@nora" of its order must still lead to the Nora of
    // this cast.
    EXPECT_EQ(gate.Child("A")->Get<NpcController>()->killTarget.Get(), cast.Child("Nora"));

    fellAll();
    EXPECT_TRUE(Person("B").IsAlive()) << "a pattern";
    // The spawn interval is one second. After 0.9 both fallen are still listed; after 1.1 the
    // second wave has joined them below the gate, which makes four, and the list is empty.
    Run(0.9);
    EXPECT_EQ(fight->DieNpcList.size(), 2u);
    Run(0.2);
    EXPECT_EQ(gate.ChildCount(), 4u);
    EXPECT_TRUE(fight->DieNpcList.empty());

    fellAll();
    // Both waves of maxWave are used up, so neither a new event nor two more intervals may bring a
    // third. The first of the fallen has been switched off by then but still counts as a child.
    Throw(Type::LevelStart);
    Run(2.1);
    EXPECT_EQ(gate.ChildCount(), 4u);
    EXPECT_FALSE(gate.Child(0)->IsActive());
}

TEST_F(FoesTest, NoWaveFollowsTheFallOfWhoSendsThem) {
    SceneObject& cast = Stand(R"({"id": "a", "name": "A", "components": [{"type": "NpcController"}]},
        {"name": "Caller", "components": [{"type": "NpcController"}, {"type": "Spawn", "spawnActions": [{
          "triggerEvents": [{"eventType": "LevelStart"}], "allNpcList": ["@a"], "spawnInterval": 0.1}]}]})");
    Throw(Type::LevelStart);
    Run(0.2);
    // The caller has to fall first; otherwise the fall of his man could call the next wave while
    // he still lives.
    Fell(Person("Caller"));
    Fell(*cast.Child(2)->Get<NpcController>());
    // Five intervals of 0.1 seconds pass. The count stays at three: the pattern, the caller and
    // the one copy, which joined the cast itself as no container is named.
    Run(0.5);
    EXPECT_EQ(cast.ChildCount(), 3u);
}

} // namespace
