// Those who are armed, and those who are protected: what their words become, and what the judge asks.
#include "Played.h"
#include "Unfair.h"
#include "engine/base/Log.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

namespace {

TEST(GuardsTest, WhoIsShotAtLivesForEightSeconds) {
    Played game(R"(
keep Nora, reader, partner
  right: wait
target Otto, gunman, armed pistol
  left: guard 1
  shoot Nora)");
    // Held by reference, so that each check below reads her health as it is by then.
    const NpcController& nora = game.trial.Person("Nora");
    EXPECT_GE(nora.maxHp, 100);
    game.trial.Run(3.5); // one to stand, three to aim
    EXPECT_EQ(nora.curHp, nora.maxHp);
    // By now 9.5 s have passed: she has lost more than 30 and still lives. Only then is the loss
    // awaited, so she may neither fall too early nor live for ever.
    game.trial.Run(6);
    EXPECT_LT(nora.curHp, nora.maxHp - 30);
    EXPECT_GT(nora.curHp, 0);
    EXPECT_EQ(game.trial.AwaitLoss(8), MissionFailType::TargetDied);
}

TEST(GuardsTest, AnAttackEndsAndTheNextLineFollows) {
    Played game(R"(
has drum
target Otto, gunman, armed pistol
  right: guard 1
  shoot drum
  dance
foe Ferro, cutthroat, armed blade
  line 1: wait
Moro, waiter, steady
  line 3: wait
  when Ferro falls
    bow
beside Nina, reader, steady)");
    // Nina has no spot of her own: "beside" puts her within 0.9 to 1 of Moro.
    EXPECT_NEAR(glm::distance(game.Where("Moro"), game.Where("Nina")), 0.95, 0.05);
    // Otto dances only once the line before, his attack on the drum, has ended.
    game.Await("Otto", "dance");
    EXPECT_TRUE(game.trial.Thing("drum").isActive);
    game.Await("Moro", "bow"); // Ferro stands beside the drum
    // She was given no lines either, so her bow can come only from Moro's.
    EXPECT_TRUE(game.Does("Nina", "bow"));
    EXPECT_FALSE(game.trial.IsOver()) << "a foe may fall";
}

// From "left" at (-8, -2) the shed's door at (-9, 6) is about 8 away and the gate at (21, 6) about
// 30, yet she has to choose the gate. In the first case an armed man stands before the shed. In
// the second the straight way to its door passes half a unit from the leak at (-8, 2), which
// reaches 3.
TEST(GuardsTest, NobodyFleesIntoFireOrGas) {
    for (const char* danger :
         {"spot before the shed  -7.5 7.5 facing 180\n"
          "target Otto, gunman, armed pistol\n  before the shed: guard 60\n  shoot Robin",
          "has leak\ntarget Otto, gunman, steady\n  right: wait"}) {
        Played game(danger + std::string("\nNina, reader\n  left: text"));
        ASSERT_TRUE(game.trial.Miss(game.trial.Person("Nina"), 5));
        game.trial.Run(15);
        // This is the far end of the exit, "gate 21 6 to 26 6": she has to have run through it,
        // and not merely towards it.
        EXPECT_LT(glm::distance(game.Where("Nina"), {26, 0, 6}), 2) << "the shed is nearer: " << danger;
    }
}

TEST(GuardsTest, WhoFleesBesideATargetLetsHimRunAhead) {
    Played game("spot behind -8.6 -2\ntarget Moro, waiter\n  left: wait\nNina, reader\n  behind: text");
    ASSERT_TRUE(game.trial.Miss(game.trial.Person("Moro"), 5));
    // Nina cowers before she runs, and that is what gives Moro his lead. Both are awaited in this
    // order, so that the distance is measured when she has just set off.
    game.Await("Nina", "cower");
    game.Await("Nina", "panic");
    EXPECT_TRUE(game.Does("Moro", "run"));
    // They began 0.6 apart, at x -8 and x -8.6, so a gap of 1.5 shows that it has grown.
    EXPECT_GT(glm::distance(game.Where("Moro"), game.Where("Nina")), 1.5);
}

// The straight way from (5.5, -7.4) to the shed's door at (-9, 6) leads right over the manhole at
// (4, -6), so without a detour the nearest distance would be close to 0.
TEST(GuardsTest, WhoFleesRunsAroundAHole) {
    constexpr glm::vec3 hole(4, 0, -6), shed(-14, 0, 6);
    Played game("has manhole\nspot beyond 5.5 -7.4\ntarget Moro, waiter, steady\n  left: wait\n"
                "Nina, reader\n  beyond: text");
    // Broken before the shot that frightens her, so that the hole is there when she chooses her
    // way.
    game.trial.Thing("manhole").Break(HitType::Bullet);
    ASSERT_TRUE(game.trial.Miss(game.trial.Person("Nina"), 5));
    // More than any distance on her way, so the first one measured replaces it.
    float nearest = 100;
    game.trial.Wait("her flight", [&] {
        // Measured each time the condition is asked, and so along the whole flight; her place at
        // the end would tell nothing of the hole.
        nearest = std::min(nearest, glm::distance(game.Where("Nina"), hole));
        return glm::distance(game.Where("Nina"), shed) < 2;
    });
    EXPECT_GT(nearest, 0.7f);
}

TEST(GuardsTest, ABladeIsCarriedToItsVictim) {
    Played game(R"(
target Ferro, cutthroat, armed blade
  line 1: wait 1
  attack Moro
  cheer
target Moro, waiter, steady
  left: wait)");
    game.trial.Wait("Moro's fall", [&] { return !game.trial.Person("Moro").IsAlive(); });
    game.Await("Ferro", "cheer");
    EXPECT_LT(glm::distance(game.Where("Ferro"), glm::vec3(-8, 0, -2)), 1.5f);
}

TEST(GuardsTest, TwoWhoStrikeTheSameStandSideBySide) {
    Played game(R"(
target Ferro, cutthroat, armed blade
  line 1: wait 1
  attack Nora
target Otto, cutthroat, armed blade
  line 2: wait 1
  attack Nora
keep Nora, reader, partner
  left: wait)");
    // Asked by the animation that plays at the moment, so that the two are compared while both
    // strike and not while one is still on his way.
    const auto strikes = [&](const char* name) { return game.trial.Person(name).CurAnimId() == "309"; };
    game.trial.Wait("both", [&] { return strikes("Ferro") && strikes("Otto"); });
    // Both have the same victim and the same wait, so they would end in one spot if each went to
    // her without regard for the other.
    EXPECT_GT(glm::distance(game.Where("Ferro"), game.Where("Otto")), 0.5f);
}

TEST(GuardsTest, ABladeFollowsWhoeverWalksOnAndStrikesNobodyFromAfar) {
    Played game(R"(
keep Nora, reader, partner
  line 1: wait 3
  right: wait
target Ferro, cutthroat, armed blade
  left: wait 1
  attack Nora)");
    const NpcController& nora = game.trial.Person("Nora");
    int blowsAtHerSecondSpot = 0;
    // The exchange hands back her health of the round before and stores the present one, so the
    // branch is entered only when she has lost some since. The loop ends with the mission, and
    // thus sees each loss until then.
    for (float health = nora.curHp; !game.trial.IsOver(); game.trial.RunFrames())
        if (nora.curHp < std::exchange(health, nora.curHp)) {
            EXPECT_LT(glm::distance(game.Where("Ferro"), game.Where("Nora")), 2);
            blowsAtHerSecondSpot += game.Where("Nora").x > 7;
        }
    EXPECT_GT(blowsAtHerSecondSpot, 0);
}

TEST(GuardsTest, WhoIsStruckDropsWhatSheDoesUntilHerAttackerFalls) {
    // Otto stands far off at the gate as a target, so that somebody is still left when Ferro falls
    // and Nora has time to go on to her dance.
    Played game(R"(
keep Nora, reader, partner
  line 1: sweep 2
  line 2: sweep 9
  right: dance
foe Ferro, cutthroat, armed blade
  left: wait 1
  attack Nora
target Otto, cook, steady
  gate mouth: wait)");
    game.Await("Nora", "cower");
    const glm::vec3 there = game.Where("Nora");
    game.trial.Run(4);
    EXPECT_TRUE(game.Does("Nora", "cower"));
    // Compared exactly: she may not move at all in these four seconds, though her next sweep is on
    // another spot.
    EXPECT_EQ(game.Where("Nora"), there);
    // Ferro is struck down directly with a huge damage, and no shot is aimed at him through the
    // trial. What Nora does next thus follows from his fall.
    game.trial.Person("Ferro").OnHit(1e5, {}, nullptr, 0, {}, HitPos::Body, HitType::Collide);
    game.Await("Nora", "dance");
}

TEST(GuardsTest, WhoStillHasToArriveRunsThereWhenAllHaveFallen) {
    Played game(R"(
keep Nora, reader, partner
  right: wait 60
  gate, arrives
target Moro, waiter, steady
  left: wait
foe Otto, cook, steady
  line 1: wait)");
    ASSERT_TRUE(game.trial.Fell("Moro", 9));
    // Two seconds for a mistake to show: with one foe left she has to keep to her wait of 60.
    game.trial.Run(2);
    EXPECT_TRUE(game.Does("Nora", "wait")) << "Otto is left";
    ASSERT_TRUE(game.trial.Fell("Otto", 9));
    game.Await("Nora", "cheer");
    // Allows 15, far less than the 60 that she would otherwise stand at "right", so the victory
    // comes in time only if she breaks off her wait.
    game.trial.Wait(
        "the victory", [&] { return game.trial.IsOver(); }, 15);
}

TEST(GuardsTest, ThePlayerIsShotAtForAWhile) {
    Played game(R"(
target Otto, rifleman, armed rifle
  left: guard 1
  shoot Robin 4
  dance)",
                "Main_02_04");
    // His dance follows "shoot Robin 4", so the health taken here is what the whole attack has
    // left.
    game.Await("Otto", "dance");
    const float health = MissionCtrl::Player()->HpPercent();
    EXPECT_LT(health, 0.8f);
    EXPECT_GT(health, 0.3f);
    // Five more seconds without any loss show that the shooting has ended, and not merely paused
    // between two shots.
    game.trial.Run(5);
    EXPECT_EQ(MissionCtrl::Player()->HpPercent(), health);
}

// The same level as in the test before, but Otto stands at "cover" and not at "left". The player's
// full health at the end is therefore due to the spot alone.
TEST(GuardsTest, WhoIsHiddenHitsNobodyWhoCannotSeeHim) {
    Played game(R"(
target Otto, rifleman, armed rifle
  cover: guard 1
  shoot Robin 4
  dance)",
                "Main_02_04");
    game.Await("Otto", "dance");
    EXPECT_EQ(MissionCtrl::Player()->HpPercent(), 1);
}

TEST(GuardsTest, HisBlastOutlivesHimAndAnAnswerGoesOnAfterAShot) {
    Played game(R"(
has drum
target Otto, gunman, armed pistol
  right: wait
  when Ferro falls
    shoot drum
    run gate mouth: cheer
foe Ferro, bomber, armed parcel
  line 3: wait
  when Ferro falls
    blow up 2
foe Moro, waiter, steady
  line 2: wait)");
    ASSERT_TRUE(game.trial.Fell("Ferro", 20));
    game.trial.Run(1);
    EXPECT_TRUE(game.trial.Person("Moro").IsAlive());
    game.trial.Run(2);
    EXPECT_FALSE(game.trial.Person("Moro").IsAlive());
    // The cheer comes last in the answer to Ferro's fall, after the shot and the run, so it shows
    // that the shot did not cut the answer short.
    game.Await("Otto", "cheer");
    EXPECT_TRUE(game.trial.Thing("drum").isActive);
    // This is the mouth of the gate, the near end of the exit.
    EXPECT_LT(glm::distance(game.Where("Otto"), {21, 0, 6}), 0.3f);
}

TEST(GuardsTest, NamesLineAndFault) {
    const std::pair<std::string, std::string> cases[]{
        {"Otto, cook, armed spoon\n  right: wait", "4: nobody is armed with a spoon"},
        {"Otto, cook, partner\n  right: wait", "4: a partner has to live: write 'keep Otto'"},
        {"Otto, cook\n  right: wait 1\n  shoot Moro", "6: Otto has nothing that shoots at Moro"},
        {"Otto, cook, armed pistol\n  right: wait 1\n  shoot Nina", "6: nobody and nothing here is called"},
        {"Otto, cook, armed long rifle\n  right: wait 1\n  blanks 3", "6: Otto needs a pistol or a rifle"},
        {"Ferro, cutthroat, armed blade\n  right: wait 1\n  attack Nina\nNina, reader\n  line 1: wait 9\n  "
         "deck: wait",
         "6: Ferro attacks on another floor: Nina also goes to 'deck'"},
        {"Otto, cook, boss 3\n  right: wait", "4: a boss takes four hits at least"},
        {"Otto, cook\n  right: wait\n  when wounded\n    bow", "6: only a boss is wounded"},
        {"Otto, cook\n  right: vanish 6", "5: Otto vanishes from one spot of a row to another"},
        {"waves 3 of 1 to 1 cooks\n  right: wait", "4: waves come out of a door or an exit"},
    };
    Court court;
    // Each body gets a target at its end, which leaves its line numbers as they are and lets a
    // case name Moro. The faults are new for each case; only the first has to match, since others
    // may follow it.
    for (const auto& [body, fault] : cases) {
        levels::Faults faults;
        faults.Attempt([&] {
            levels::TemplateOf(court.Read(body + "\ntarget Moro, waiter\n  left: wait"), court.stock);
        });
        EXPECT_TRUE(levels::Join(faults.all, "\n").starts_with("Main_01_04:" + fault))
            << levels::Join(faults.all, "\n");
    }
}

// Has to stand above the table: both are built before the tests run, in the order in which they
// are written here.
const std::string aim = "limit 30\ncrowd 14\n";
// A row holds a name, the body of a level and the start of the complaint that it has to raise; an
// empty complaint, as for AWitness, stands for a level that passes. Two further texts choose
// another roof or mission where the rule depends on them, as for those who shoot at the player. A
// new row should break one rule only, since a complaint raised earlier would hide the expected
// one.
const Unfair unfairGuards[]{
    {"AWitness",
     aim +
         "keep Nora, reader, partner\n  right: wait 5\n  gate\ntarget Otto, gunman, armed pistol\n"
         "  left: guard 1\n  shoot Nora\nfoe Ferro, gunman, armed pistol\n  line 1: wait\n  when Otto falls\n"
         "    shoot Nora",
     ""},
    {"ShootsUnseen",
     aim + "target Otto, gunman, armed pistol\n  left: wait\nfoe Ferro, marksman, armed long rifle\n"
           "  cover: wait 1\n  shoot Robin",
     "Ferro shoots at the player from where nobody sees him", "attic", "Main_02_04"},
    {"DeadlyInFirstClothes", aim + "target Otto, marksman, armed launcher\n  left: wait 1\n  shoot Robin",
     "in his first clothes the player falls", "attic", "Main_10_28"},
    {"RocketsIntoGlass",
     aim + "spot behind glass 0 32\nfoe Ferro, marksman, armed launcher, steady\n  behind glass: wait 1\n"
           "  shoot Robin\ntarget Otto, cook, steady\n  left: wait",
     "no rocket reaches the player from Ferro", "attic", "Main_10_28"},
    {"ShootsWhereNoHealthIsAsked", aim + "target Otto, gunman, armed pistol\n  left: wait 1\n  shoot Robin",
     "Otto shoots at the player, and the mission asks for no health"},
    {"StabbedWhereNobodySeesIt",
     aim +
         "keep Nora, reader, partner\n  right: wait 3\n  cover: wait\ntarget Ferro, cutthroat, armed blade\n"
         "  left: wait 6\n  attack Nora",
     "Nora is hurt, where no bullet helps, by Ferro"},
    {"AFrightThatNobodySees",
     aim + "target Otto, gunman, armed pistol\n  left: guard 3, call lunch\n  guard 9\nMoro, waiter\n"
           "  right: wait\n  when lunch\n    sweep 2",
     "Otto is said to be frightened"},
    {"AFrightThatAMufflerHides",
     aim + "target Otto, waiter\n  left: wait\n  when frightened\n    look 5\n3 readers\n  line: wait\n"
           "  when frightened\n    cower",
     "a fright tells Otto from others"},
    {"AWallBetweenThem", aim + "target Otto, cook\n  east: wait 1\n  attack Moro\nMoro, waiter\n  west: wait",
     "Otto would walk through something to attack Moro"},
    {"NoTimeToSaveHer",
     aim + "keep Nora, reader, partner\n  right: wait\nfoe Ferro, plated gunman, armed pistol, proof\n  "
           "middle: "
           "wait 1\n"
           "  shoot Nora\ntarget Otto, cook, steady\n  shed: wait 8\n  left: wait",
     "the player or a partner is left with"},
};

using GuardRuleTest = testing::TestWithParam<Unfair>;
TEST_P(GuardRuleTest, EachRuleCanFail) { GetParam().Expect(); }
// GoogleTest wants names that are unique and made of letters, digits and underscores, so a row's
// name has to be one such word.
INSTANTIATE_TEST_SUITE_P(, GuardRuleTest, testing::ValuesIn(unfairGuards), Unfair::NameOf);

} // namespace
