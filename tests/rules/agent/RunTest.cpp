/*
 * Checks the rules of an agent run without playing the fights. A test begins a run, marks levels
 * as complete or sets their kills by hand, and hands cards straight to the agent. Levels, cards,
 * loans, rewards and scores are then read from the one AgentMgr, so the order of calls within a
 * test counts. The score boards answer later, and those checks wait for them.
 */
#include "core/FightNews.h"
#include "data/rows/Modes.h"
#include "data/tables/ConfigManager.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/economy/ItemManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "support/GameTest.h"

namespace {

using enum FightAddition::Type;

class RunTest : public GameTest {
protected:
    RunTest() : GameTest({.save = "passed up to 1-12"}) {}

    static AgentMgr& Agent() { return *AgentMgr::Instance(); }
    static void Begin(AgentMgr::Mode mode = AgentMgr::Mode::NORMAL, int region = 1) {
        Agent().InitAgentMission(mode, region);
    }
    static void Pass(int levels) {
        // CurLevel() moves on to the next open level as soon as one is complete, so each round
        // passes another. It is null at the end of the run, so no more levels may be passed than
        // are left.
        while (levels-- > 0)
            Agent().CurLevel()->complete = true;
    }
    // Hands back the card at the end of the agent's list, the one that the run counts, so that a
    // test can still change it there.
    static std::shared_ptr<FightAddition> Take(FightAddition::Type type, float value) {
        const auto card = std::make_shared<FightAddition>(type, value);
        Agent().CollectCard(card);
        return std::dynamic_pointer_cast<FightAddition>(Agent().AgentCardList.back());
    }
};

TEST_F(RunTest, ARegionHasTwoTurnsAndItsLevelsCountOnFromTheOneBefore) {
    Begin(AgentMgr::Mode::NORMAL, 2);
    ASSERT_EQ(Agent().CurAgentMission->turnList.size(), 2u);
    // Region 1 has ten levels, so region 2 starts at 10. After seven more the count is 17: the
    // first turn's five are done and two of the second, which makes level 3 of chapter 2 the
    // current one.
    EXPECT_EQ(Agent().GetMode_Loop(), 10);
    Pass(7);
    EXPECT_EQ(Agent().GetMode_Loop(), 17);
    EXPECT_EQ(Agent().GetAgentCurMission().chapter, 2);
    EXPECT_EQ(Agent().GetAgentCurMission().level, 3);
    Pass(2);
    EXPECT_TRUE(Agent().CurAgentMission->GetCurTurn()->CheckEndLevel());
    Pass(1);
    EXPECT_TRUE(Agent().CurAgentMission->CheckComplete());
    EXPECT_EQ(Agent().CurLevel(), nullptr);
}

TEST_F(RunTest, AnEndlessRunComesToAPlaceAgainWhenItHasSeenAll) {
    Begin(AgentMgr::Mode::LOOP);
    const auto& turns = Agent().CurAgentMission->turnList;
    ASSERT_EQ(turns.size(), 100u);
    const std::size_t places = Agent().pathList.size();
    // Cuts the turns into stretches as long as the list of places. Within each stretch no place
    // may come twice, so each stretch has to show them all. A shorter rest at the end is not
    // looked at.
    for (std::size_t first = 0; first + places <= turns.size(); first += places) {
        std::set<std::string> seen;
        for (std::size_t i = first; i < first + places; ++i)
            seen.insert(turns[i].levelList.at(0).agentEntity->point);
        EXPECT_EQ(seen.size(), places) << "from turn " << first;
    }
    // A hundred turns of five levels, numbered from 0.
    EXPECT_EQ(turns[99].levelList.back().id, 499);
}

TEST_F(RunTest, LastingCardsAddUpAndThoseThatWeakenMultiply) {
    Begin();
    Take(EnemyHpDown, 20);
    Take(EnemyHpDown, 20);
    Take(DamageUp, 20);
    Take(DamageUp, 15);
    Take(InfiniteBullets, 1)->disposable = true;
    Agent().SumFightBuffs();
    // Two cards of 20 percent leave 0.8 * 0.8 = 0.64 of the enemies' health, not 0.6. The damage
    // cards simply add up, 20 + 15 = 35.
    EXPECT_NEAR(Agent().GetFightBuffTotal(EnemyHpDown), 0.64, 1e-5);
    EXPECT_EQ(Agent().GetFightBuffTotal(DamageUp), 35);
    EXPECT_EQ(Agent().GetFightBuffTotal(InfiniteBullets), 1);
    // Summing up again within a level must start afresh, or the total would grow with each call.
    Agent().SumFightBuffs(); // with a second card for this level
    EXPECT_EQ(Agent().GetFightBuffTotal(InfiniteBullets), 1);
    // Completing the level uses up the disposable card, while the lasting ones go on counting.
    Agent().CurLevel()->complete = true;
    Agent().SumFightBuffs();
    EXPECT_EQ(Agent().GetFightBuffTotal(DamageUp), 35);
    EXPECT_EQ(Agent().GetFightBuffTotal(InfiniteBullets), 0) << "a used-up card still helps";
}

TEST_F(RunTest, ATrialWeaponIsLoadedAgainInsteadOfTakenTwice) {
    Begin();
    const auto offer = std::make_shared<WeaponTrial>(202, 5);
    Agent().CollectCard(offer);
    const auto held = Agent().GetWeaponTrial();
    EXPECT_EQ(Agent().WeaponOfNextFight()->id, "202");
    // Three uses are the whole loan, as WeaponTrialTimes() confirms below. After that the next
    // fight falls back on his own weapon.
    held->SetUsedTimes(3);
    EXPECT_EQ(Agent().WeaponOfNextFight(), Agent().weapon) << "the loan is over";
    // Taking the same loan again sets its uses back to 0 and adds no second card. A loan of
    // another weapon takes the place of the held one.
    Agent().CollectCard(held);
    EXPECT_EQ(held->UsedTimes(), 0);
    EXPECT_EQ(Agent().AgentCardList.size(), 1u);
    Agent().CollectCard(std::make_shared<WeaponTrial>(201, 5));
    EXPECT_EQ(Agent().GetWeaponTrial()->id, 201);
    EXPECT_EQ(AgentMgr::WeaponTrialTimes(), 3);
}

TEST_F(RunTest, CardsSuitTheWeaponsThatHeFightsWith) {
    CardMgr& cards = *CardMgr::Instance();
    const auto rifles = std::make_shared<FightAddition>(SniperDamageUp, 12.f),
               rockets = std::make_shared<FightAddition>(RocketRadiusUp, 1.5f);
    // The stock is cut down to these two cards, so that what is dealt can be told exactly. The
    // rocket card is held back until weapon 202 is on loan.
    cards.agentFightList = {rifles, rockets};
    Begin(AgentMgr::Mode::LOOP);
    EXPECT_EQ(cards.GetAgentCardsFight(false, Agent().CardRun()), CardMgr::Cards{rifles});
    Agent().CollectCard(std::make_shared<WeaponTrial>(202, 5));
    EXPECT_EQ(cards.GetAgentCardsFight(false, Agent().CardRun()).size(), 2u);
}

TEST_F(RunTest, NoCardIsDealtThatAddsNothingToWhatHeHolds) {
    CardMgr& cards = *CardMgr::Instance();
    const auto all = std::make_shared<FightAddition>(BulletSplash, 20.f),
               some = std::make_shared<FightAddition>(SniperSplashChance, 12.f),
               damage = std::make_shared<FightAddition>(DamageUp, 8.f);
    cards.agentFightList = {all, some, damage};
    Begin();
    // A chance for snipers to splash leaves room for more, so all three cards may still be dealt.
    // Once every bullet splashes, neither splash card adds anything and just the damage card
    // remains.
    Take(SniperSplashChance, 12);
    EXPECT_EQ(cards.GetAgentCardsFight(false, Agent().CardRun()).size(), 3u);
    Take(BulletSplash, 20);
    EXPECT_EQ(cards.GetAgentCardsFight(false, Agent().CardRun()), CardMgr::Cards{damage});
}

TEST_F(RunTest, TheFirstKillsSharePartOfWhatTheStoryPays) {
    Begin();
    Agent().RefreshPool();
    EXPECT_EQ(std::ssize(Agent().RewardPool), AgentMgr::rewardCount);
    EXPECT_GE(*std::ranges::min_element(Agent().RewardPool), 10) << "a drop below the least";
    Agent().CurLevel()->kill = 8;
    Agent().CurLevel()->doubleDrop = true;
    EXPECT_EQ(Agent().AgentDropCount(true), GetRewardItem::Of(ItemType::Diamond, 10));
    // The drop is drawn by chance, hence fifty tries. Tokens must come in twenties by now, while
    // other items may come in any number.
    for (int i = 0; i < 50; ++i) {
        const GetRewardItem drop = Agent().AgentDropCount(false);
        EXPECT_TRUE(drop.getCount == 20 || drop.id != "Token") << "late kill: " << drop.getCount;
    }
}

TEST_F(RunTest, ARunsRewardsAreSummedUpAndTheLastBoxStandsForItself) {
    Begin();
    const int tokens = Count(ItemType::Token);
    // Raised as the event that a fallen enemy causes, so the drops reach the reward list by the
    // same way as in a fight.
    for (const GetRewardItem& drop : RewardList("Item_Coin_40,Item_Token_100,Item_Coin_60"))
        EngineNotifications::RaiseEnemyDropAction(drop, {});
    Agent().GetBoxTreasureReward();
    // The 300 tokens of the box are paid at once. The 100 dropped before are not among them yet.
    EXPECT_EQ(Count(ItemType::Token), tokens + 300) << "the box pays, the list only tells";
    EXPECT_EQ(Agent().ReturnWinAndFailRewardList().size(), 5u)
        << "10 and 2 diamonds, tokens, 500 and 100 coins";
    Agent().CollectReward();
    // Equal items are merged: 40 + 60 coins become 100, and 10 + 2 diamonds become 12. The box's
    // 300 tokens and 500 coins stay entries of their own.
    EXPECT_EQ(Agent().rewardCode,
              RewardList("Item_Token_100,Item_Coin_100,Item_Diamond_12,Item_Token_300,Item_Coin_500"));
    EXPECT_TRUE(Agent().AgentRewardList.empty());
    // A second call finds the list empty and must leave no rewards behind, or the run could be
    // collected twice.
    Agent().CollectReward();
    EXPECT_TRUE(Agent().rewardCode.empty());
}

TEST_F(RunTest, EnemiesGrowWithTheLevelAndTenKillsOfAKindCount) {
    const auto basic = ConfigManager::Instance()->GetAgentNpcEntity(NpcType::Rifle)->basicHp;
    Begin();
    EXPECT_EQ(Agent().GetNpcHp(NpcType::Rifle), basic);
    Begin(AgentMgr::Mode::NORMAL, 2);
    // At the start of region 2 the health is 3.375 times the basic value, with the fraction cut
    // off.
    EXPECT_EQ(Agent().GetNpcHp(NpcType::Rifle), std::trunc(3.375f * basic));

    Pass(7);
    // Two kills more than the ten that count. The second score, 297, is three fifths of the first.
    Agent().CurLevel()->kill = 12;
    Agent().CurLevel()->headKill = 3;
    EXPECT_EQ(Agent().GetScore(true), 495);
    EXPECT_EQ(Agent().GetScore(false), 297);
}

TEST_F(RunTest, ABestScoreStandsOnTheBoard) {
    bool isStored = false;
    // The board answers later. Waiting for the callback makes sure that the score is stored before
    // the list is asked for.
    AgentMgr::UploadScore(4950, AgentMgr::Mode::LOOP, [&] { isStored = true; });
    Wait("the board's answer", [&] { return isStored; });
    int score = 0;
    RankMgr::GetAgentRankList([&](const auto& self, const auto&) { score = static_cast<int>(self->score); },
                              AgentMgr::Mode::LOOP);
    // Zero means that no answer has come yet. The callback writes into a local variable, so the
    // test has to wait for it here.
    Wait("the board", [&] { return score != 0; });
    EXPECT_EQ(score, 4950);

    // Higher than the 4950 already on the board, so the new score can be told from the old one.
    // This upload reports nothing back, which is why a little time is played before the list is
    // fetched.
    Agent().testScore = 5100;
    Agent().UploadScoreEditor();
    Run(0.2);
    Agent().GetRankListEditor();
    Wait("the board for developers", [] { return bool(Agent().self); });
    EXPECT_EQ(Agent().self->score, 5100);
    EXPECT_FALSE(Agent().agentRankList.empty());
}

} // namespace
