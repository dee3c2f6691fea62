// Bosses and waves: what their words become, and what the judge asks.
#include "Played.h"
#include "Unfair.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

TEST(BossesTest, ABossTakesHisHitsAndAnswersTheFirst) {
    Played game(R"(
target Osk, cook, boss 5
  left: wait
  when wounded
    dance
Nina, reader, steady
  right: wait
  when Osk is wounded
    cheer)");
    const NpcController& osk = game.trial.Person("Osk");
    ASSERT_TRUE(game.trial.Hit(osk, 9));
    // One hit sets off both answers: his own under "when wounded", and Nina's under "when Osk is
    // wounded".
    game.Await("Osk", "dance");
    EXPECT_TRUE(game.Does("Nina", "cheer"));
    ASSERT_TRUE(game.trial.Hit(osk, 9));
    game.trial.Run(1);
    EXPECT_TRUE(osk.IsAlive());
    EXPECT_TRUE(game.trial.Wins({{"Osk"}}));
}

TEST(BossesTest, WhoFallsByThingsLeavesWhenTooFewAreLeft) {
    Played game(R"(
has flowers, railing
target Osk, cook, boss 4, proof
  left: wait 5
  right: wait 5)");
    game.trial.Run(8);
    EXPECT_FALSE(game.trial.IsOver());
    // He is not hit himself. The railing is spent without him, and the flowers alone are too few
    // for boss 4.
    game.trial.Thing("railing").Break(HitType::Bullet);
    EXPECT_EQ(game.trial.AwaitLoss(30), MissionFailType::TargetArrived);
}

/// Those who have come out, and live.
std::vector<const NpcController*> Outside() {
    // The list can hold empty entries. Gunmen who are still invincible, or not yet past x -9, do
    // not count as out.
    std::vector<const NpcController*> people;
    for (const auto& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->IsAlive() && npc->Name().starts_with("gunman") && !npc->invincible2All &&
            npc->GetPlace().Position().x > -9)
            people.push_back(npc.Get());
    return people;
}

TEST(BossesTest, WavesComeUntilHeFalls) {
    Played game(R"(
row stand 1 to 2  8 -2  6 -4
target Zeno, musician
  line: vanish 4
waves 9 of 2 to 2 gunmen, armed pistol, 1 apart, until Zeno falls
  shed: wait 1
  stand: guard
  when curtain
    come
Nina, reader, steady
  middle: wait 6, call curtain
  wait 99)");
    const glm::vec3 first = game.Where("Zeno");
    game.trial.Wait("another spot", [&] { return glm::distance(game.Where("Zeno"), first) > 1.5f; });
    // The waves wait for the curtain, which Nina calls after her first 6 seconds.
    EXPECT_TRUE(Outside().empty());
    for (int wave = 0; wave < 2; ++wave) {
        game.trial.Wait("two of them", [] { return Outside().size() == 2; });
        // Outside is asked anew on each turn, so whoever has fallen drops out and the loop ends
        // with the wave.
        while (!Outside().empty()) {
            ASSERT_TRUE(game.trial.Hit(*Outside().front(), 20));
            game.trial.Run(0.5);
        }
        EXPECT_FALSE(game.trial.IsOver());
    }
    // Two of the nine waves have come; his fall wins without the other seven.
    EXPECT_TRUE(game.trial.Wins({{"Zeno"}}));
}

// Has to stand above unfairBosses: both are built at start-up in the order of their definition,
// and the array copies this text.
const std::string show = "limit 20\ncrowd 14\n";
// The row has three spots, the last of them at -14 11, and the complaint names just that one.
const Unfair unfairBosses[]{
    {"HeVanishes", show + "target Zeno, musician, boss 4\n  line: vanish 6", ""},
    {"ASpotOutOfSight",
     show + "row stage 1 to 3  -8 -2  8 -2  -14 11\ntarget Zeno, musician\n  stage: vanish 6",
     "Zeno cannot be seen at stage 3"},
};

using BossRuleTest = testing::TestWithParam<Unfair>;
TEST_P(BossRuleTest, EachRuleCanFail) { GetParam().Expect(); }
INSTANTIATE_TEST_SUITE_P(, BossRuleTest, testing::ValuesIn(unfairBosses), Unfair::NameOf);

} // namespace
