/*
 * Covers a player's standing in the two modes: the rate of wins, score and level, the rewards
 * already given for ranks, and the level of opponents. Scores and rewards are stored under keys
 * that carry the mode, so the tests change one mode and check that the other keeps its values.
 */
#include "data/tables/ConfigManager.h"
#include "host/UPlayerUtils.h"
#include "rules/pvp/Player.h"
#include "rules/pvp/PvpMgr.h"
#include "support/GameTest.h"

using enum PvpMode;
using Standing = GameTest;

TEST(PlayerTest, TheRateOfWinsIsCutToWholePercents) {
    struct Case {
        int won, entered, rate;
    };
    // Two of three is 66.67 and is cut to 66. No matches give 0 instead of a division by zero. In
    // the last case the wins times 100 exceed a 32-bit int, and the result must still stop at 100.
    for (const auto& [won, entered, rate] : {Case{5, 0, 0}, Case{2, 3, 66}, Case{1, 3, 33}, Case{4, 4, 100},
                                             Case{0, 7, 0}, Case{2'000'000'000, 1, 100}})
        EXPECT_EQ((Player{.pvpEnterPeriod = entered, .pvpWinPeriod = won}.GetRateOfWin()), rate);
}

TEST_F(Standing, AScoreBelongsToItsModeAndIsNeverNegative) {
    PvpMgr::SetScore(250, Solo);
    PvpMgr::SetScore(-5, Multi);
    Restart();
    EXPECT_EQ(PvpMgr::GetScore(Solo), 250);
    EXPECT_EQ(PvpMgr::GetLevel(Solo), 3);
    EXPECT_EQ(PvpMgr::GetPvpRankEntity(Solo)->level, 3);
    // The default of 1 tells a stored 0 from a missing entry, so the negative score was written as
    // 0.
    EXPECT_EQ(UPlayerUtils::GetInt("PvpScore_Multi", 1), 0);
    // Written past the setter, so reading has to raise a negative value to 0 by itself.
    UPlayerUtils::Save("PvpScore_Multi", -70);
    EXPECT_EQ(PvpMgr::GetScore(Multi), 0);
    EXPECT_EQ(PvpMgr::GetLevel(Multi), 1);
}

TEST_F(Standing, RanksOfOneModeCanBeRewardedAgain) {
    const int last = ConfigManager::Instance()->lstPvpRankEntity.end()[-1].level;
    for (const PvpMode mode : {Solo, Multi})
        for (const int level : {1, last})
            PvpMgr::SetLevelUpReward(mode, level, true);
    PvpMgr::ClearLevelUpRewardRecord(Multi);
    EXPECT_TRUE(PvpMgr::CheckLevelUpReward(Solo, 1) && PvpMgr::CheckLevelUpReward(Solo, last));
    EXPECT_FALSE(PvpMgr::CheckLevelUpReward(Multi, 1) || PvpMgr::CheckLevelUpReward(Multi, last));
    // A stored 2 does not count as rewarded.
    UPlayerUtils::Save("PvpLevelUpReward_Multi_1", 2);
    EXPECT_FALSE(PvpMgr::CheckLevelUpReward(Multi, 1));
}

TEST_F(Standing, BeginnersAndWhoHasLostTwiceMeetTheEasiest) {
    constexpr int easiest = 3, harder = 4, most = 60;
    // Counts how many of 60 random draws give exactly one opponent of the wanted level. A rule
    // without exception must reach 60; for a mere chance one hit is enough.
    const auto meets = [](int score, int matches, int losses, int level) {
        PvpMgr::SetScore(score, Solo);
        PvpMgr::SetPvpEnterCount(matches);
        PvpMgr::SetPvpRepeatFailCount(losses);
        int times = 0;
        for (int i = 0; i < most; ++i)
            times += PvpMgr::InitOthersLevel(Solo) == std::vector{level};
        return times;
    };
    EXPECT_EQ(meets(650, 0, 0, easiest), most);
    EXPECT_EQ(meets(650, 9, 2, easiest), most);
    // One loss fewer than above, so the easier opponents are no longer certain and a harder one
    // must turn up at least once.
    EXPECT_GT(meets(650, 9, 1, harder), 0);
    EXPECT_GT(meets(1600, 9, 2, 6), 0) << "nobody of a high rank is spared";
}
