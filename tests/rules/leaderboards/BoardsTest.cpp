/*
 * Checks the ranked seasons, the profile text of a player and the rows of a board. Uploads and
 * queries go to a scripted host whose replies arrive while Run lets time pass, so a Run usually
 * stands between a request and the check of its effect. A reply with a newer period begins a
 * season and clears what belongs to that mode. A profile is one text of fields joined by
 * underscores, which GetUserInfo writes and ParsePlayer reads.
 */
#include "app/GameManager.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/leaderboards/PlayerProfile.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/racing/RacingMgr.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum RankMode;

/// Somebody in country 7.
constexpr const char* Profile = "7_1*105*201*301_4210_3500_12_203_2_5_3_1_0_1_880_102";

class BoardsTest : public GameTest {
protected:
    // Hands out the stored script itself, made with default values if there was none, so a test
    // can set the reply before it asks.
    static HostService::Script& Answer(const char* action = "ranks_getR100") {
        return HostService::Current()->scripts[action];
    }
    static CommonRankData Season(int period, std::int64_t end = 0) {
        return {.myRank = CommonRankItem{}, .period = period, .nextSettleTime = end};
    }
    static Player Parse(const CommonRankItem& row, RankMode mode = PVP_Solo) {
        return RankMgr::ParsePlayer(row, mode, false);
    }
};

TEST_F(BoardsTest, TheGameBeginsTheSeasonsByItselfAndTakesOverTheScores) {
    Run(0.2);
    for (const RankMode mode : {PVP_Solo, PVP_Multi, AGENT_Normal, Racing_Loop}) {
        EXPECT_GT(RankMgr::GetPeriod(mode), 0);
        EXPECT_GT(RankMgr::GetSettleTime(mode), Date::From({2026, 5, 13}));
    }
    CommonRankData board = Season(500);
    // The fraction is cut off, not rounded, so 1250 is taken over.
    board.myRank->score = 1250.7f;
    for (const RankMode mode : {PVP_Solo, PVP_Multi, AGENT_Normal})
        RankMgr::TakeOver(board, mode);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 1250);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Multi), 1250);
    EXPECT_EQ(AgentMgr::MaxScoreLoop(), 1250);
}

TEST_F(BoardsTest, TheBestRunOfASeasonStaysTheBest) {
    AgentMgr::SetMaxScoreLoop(192);
    AgentMgr::UploadScore(192, AgentMgr::Mode::LOOP);
    Run(0.2);
    std::shared_ptr<Player> self;
    RankMgr::GetAgentRankList([&](const auto& own, const auto&) { self = own; }, AgentMgr::Mode::LOOP);
    Run(0.2);
    ASSERT_TRUE(self);
    EXPECT_EQ(self->score, 192);
    EXPECT_EQ(AgentMgr::MaxScoreLoop(), 192) << "a worse run does not replace it";
    EXPECT_EQ(self->fightPower, EquipmentManager::Instance()->GetAllFightPower());
    Skip(28 * 24h);
    Run(1.5);
    EXPECT_EQ(AgentMgr::MaxScoreLoop(), 0) << "the first run of a new season is its best";
}

TEST_F(BoardsTest, TheFirstMatchOfANewSeasonCountsForIt) {
    // The first Run gives the host time to report the season, the second to answer the upload.
    const auto win = [this](int points) {
        Run(0.2);
        PvpMgr::UploadScore(points, PvpMode::Solo, {});
        Run(0.2);
    };
    win(400);
    Restart(28 * 24h);
    // Neither the old 400 nor a sum of 430 may remain, even after another restart.
    win(30);
    Restart();
    Run(0.2);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 30);
}

TEST_F(BoardsTest, TheFirstRunOfANewSeasonHasNothingToBeat) {
    const auto run = [this](int score) {
        Run(0.2);
        AgentMgr::KeepBestScore(score);
        Run(0.2);
        return AgentMgr::MaxScoreLoop();
    };
    EXPECT_EQ(run(500), 500);
    Restart(28 * 24h);
    // 300 stands although it is below 500, which belongs to the old season. Within the new season
    // 200 does not replace it.
    EXPECT_EQ(run(300), 300);
    Restart();
    EXPECT_EQ(run(200), 300);
}

TEST_F(BoardsTest, AMatchThatEndsWithTheSeasonCountsForTheNextAlone) {
    RestartAt("2026-05-17 12:00:00");
    RestartAt("2026-05-17 23:59:00");
    Run(0.2);
    PvpMgr::UploadScore(400, PvpMode::Solo, {});
    Run(0.2);
    // The clock reaches midnight and the season ends. The next match is uploaded without a Run in
    // between for the host to reply in.
    Skip(60s);
    PvpMgr::UploadScore(30, PvpMode::Solo, {});
    Run(0.3);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 30);
    Restart();
    Run(0.2);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 30);
}

TEST_F(BoardsTest, ThePlayerIsShownAsHeIsNow) {
    const CommonRankItem row{.uid = GameManager::UID(), .info = Profile}; // of his last upload
    // The last argument marks the player's own row: fight power and weapon come from the running
    // game, not from the 4210 and 203 in the info.
    const Player self = RankMgr::ParsePlayer(row, PVP_Solo, true);
    EXPECT_EQ(self.fightPower, EquipmentManager::Instance()->GetAllFightPower());
    EXPECT_EQ(self.realWeapon, WeaponManager::Instance()->GetCurWeaponID());
}

TEST_F(BoardsTest, ANewSeasonClearsWhatBelongsToItsModeOnce) {
    using enum PvpMode;
    const auto play = [] {
        for (const PvpMode mode : {Solo, Multi}) {
            PvpMgr::SetPvpWinCountPeriod(mode, 2);
            PvpMgr::SetPvpEnterCountPeriod(mode, 3);
            PvpMgr::SetLevelUpReward(mode, 4, true);
        }
        AgentMgr::SetMaxScoreLoop(700);
        AgentMgr::SetMaxRoundLoop(9);
    };
    play();
    // Solo alone starts anew. Multi keeps its 2 wins and 3 matches, together 5, and the loop score
    // waits for a new period of its own board, which then clears the score but not the rounds.
    RankMgr::UpdatePeriodMsg(PVP_Solo, Season(4));
    EXPECT_EQ(PvpMgr::GetPvpWinCountPeriod(Solo) + PvpMgr::GetPvpEnterCountPeriod(Solo), 0);
    EXPECT_FALSE(PvpMgr::CheckLevelUpReward(Solo, 4));
    EXPECT_EQ(PvpMgr::GetPvpWinCountPeriod(Multi) + PvpMgr::GetPvpEnterCountPeriod(Multi), 5);
    EXPECT_TRUE(PvpMgr::CheckLevelUpReward(Multi, 4));
    EXPECT_EQ(AgentMgr::MaxScoreLoop(), 700);
    RankMgr::UpdatePeriodMsg(AGENT_Normal, Season(4));
    EXPECT_EQ(AgentMgr::MaxScoreLoop(), 0);
    EXPECT_EQ(AgentMgr::MaxRoundLoop(), 9);

    play();
    // The known period is 4. Hearing 4 again, 0 or the older 2 must clear nothing, or a repeated
    // or late reply would wipe the running season.
    for (const int period : {4, 0, 2}) {
        RankMgr::UpdatePeriodMsg(PVP_Solo, Season(period));
        RankMgr::UpdatePeriodMsg(AGENT_Normal, Season(period));
    }
    EXPECT_EQ(PvpMgr::GetPvpWinCountPeriod(Solo), 2);
    EXPECT_EQ(AgentMgr::MaxScoreLoop(), 700);
    EXPECT_EQ(RankMgr::GetPeriod(PVP_Solo), 4);
}

TEST_F(BoardsTest, AProfileSaysWhatThePlayerIsNow) {
    GameManager::Instance()->SetCountryId(7);
    AgentMgr::SetMaxScoreLoop(3500);
    AgentMgr::SetMaxRoundLoop(12);
    PvpMgr::SetPvpRepeatWinCount(2);
    PvpMgr::SetPvpEnterCountPeriod(PvpMode::Solo, 5);
    PvpMgr::SetPvpWinCountPeriod(PvpMode::Multi, 1);
    RacingMgr::Instance()->bestDis = 12'345'678;
    const std::string info = RankMgr::GetUserInfo();
    EXPECT_TRUE(info.starts_with("7_1*101*201*301_")) << info;
    // Behind the score of 3500 and the 12 rounds stand the weapon, the repeat win count of 2, then
    // 5 matches and 0 wins in Solo, and 0 matches and 1 win in Multi.
    EXPECT_NE(info.find("_3500_12_" + WeaponManager::Instance()->GetCurWeaponID() + "_2_5_0_0_1_1_12345678_"),
              std::string::npos)
        << info;
    EXPECT_EQ(PlayerProfile::GetFightPower(info), EquipmentManager::Instance()->GetAllFightPower());
}

TEST_F(BoardsTest, ARowBecomesAPlayerOfItsBoard) {
    const CommonRankItem row{
        .uid = "12", .nickname = "Hawk*12", .rankNum = 0, .score = 250.9f, .info = Profile};
    const Player duellist = Parse(row), runner = Parse(row, AGENT_Normal);
    // The number behind the star is the country and goes before the 7 in the info.
    EXPECT_EQ(duellist.nickname + duellist.country, "Hawk12");
    // rankNum counts from 0 and rank from 1.
    EXPECT_EQ(duellist.rank, 1);
    EXPECT_EQ(duellist.score, 250);
    EXPECT_EQ(duellist.level, 3);
    EXPECT_EQ(duellist.equips, "1*105*201*301");
    EXPECT_EQ(duellist.realWeapon, "203");
    // 3 wins in 5 Solo matches make 60 percent. The other board has no matches to count, so its
    // rate is 0.
    EXPECT_EQ(duellist.GetRateOfWin(), 60);
    EXPECT_EQ(runner.GetRateOfWin(), 0);
    EXPECT_EQ(Parse(row, PVP_Multi).pvpEnterPeriod, 1);
    EXPECT_TRUE(duellist.weeklyCard);
    EXPECT_EQ(duellist.racingBestDis, 880);
    EXPECT_EQ(duellist.racingCarID, "102");
    EXPECT_TRUE(100 <= duellist.playnum && duellist.playnum < 300 && duellist.winnum < duellist.playnum);
}

TEST_F(BoardsTest, NamesAndCountriesFromOutsideAreReadWithCare) {
    struct Case {
        const char *name, *info, *country;
    };
    // A single suffix that names no known country, such as 99 or 007, gives 0. With two stars the
    // suffix is dropped and the info decides. An info too short to hold the fields gives 0 and a
    // log line, an empty one gives 0 without it.
    for (const auto& [name, info, country] :
         {Case{"Hawk", Profile, "7"}, Case{"Hawk*99", Profile, "0"}, Case{"Hawk*3*4", Profile, "7"},
          Case{"Hawk*007", Profile, "0"}, Case{"Hawk", "99", "0"}, Case{"Hawk", "", "0"}}) {
        const LogWatch log;
        const Player player = Parse({.nickname = name, .info = info});
        EXPECT_EQ(player.nickname, "Hawk");
        EXPECT_EQ(player.country, country) << name << info;
        EXPECT_EQ(log.Has("GetEquips info error"), info == std::string("99"));
        EXPECT_EQ(player.uid, "123456789");
        EXPECT_EQ(player.rank, 0);
    }
    // The car is the last of the 14 fields. A text that is no car id is answered with 101.
    EXPECT_EQ(PlayerProfile::GetRacingCarID("0_1_2_3_4_5_6_7_8_9_10_11_x_../../car"), "101");

    // Without a nickname a name is made up: the 7 characters of "Player_" and 4 to 7 more. It must
    // stay the same for a uid, or a player would change names at each start.
    const std::string drawn = Parse({.uid = "5"}).nickname;
    EXPECT_TRUE(drawn.starts_with("Player_") && drawn.size() >= 11 && drawn.size() <= 14) << drawn;
    Restart();
    EXPECT_EQ(Parse({.uid = "5"}).nickname, drawn);
    EXPECT_NE(Parse({.uid = "6"}).nickname, drawn);
}

TEST_F(BoardsTest, WithoutTheOwnRowNobodyIsAnswered) {
    int answers = 0;
    const auto hear = [&](const std::shared_ptr<Player>& self, const RankMgr::Players& players) {
        EXPECT_EQ(self->score, 7);
        EXPECT_EQ(players.size(), 0u);
        ++answers;
    };
    // The replies are empty, no JSON, of the wrong kind, and a readable board without myRank. Even
    // the last must not be answered, nor its period of 900 be taken over.
    for (const char* reply : {"", "<html>", "[]", R"({"data": [{"score": 4}], "period": 900})"}) {
        Answer().text = reply;
        RankMgr::GetPvpRankList(hear, PvpMode::Solo);
        Run(0.2);
    }
    EXPECT_EQ(answers, 0);
    EXPECT_LT(RankMgr::GetPeriod(PVP_Solo), 900);
    // A score written as text counts as a number. Both queries below get this reply because the
    // two boards share one action.
    Answer().text = R"({"myRank": {"score": "7"}})";
    RankMgr::GetPvpRankList(hear, PvpMode::Solo);
    RankMgr::GetRacingRankList(hear);
    Run(0.2);
    EXPECT_EQ(answers, 2);
}

TEST_F(BoardsTest, APlaceEarnsWhatItsBoardPays) {
    EXPECT_EQ(RankMgr::GetRewardByRanking(3, PVP_Multi), "Item_Diamond_400,Item_LuxuryBox_7");
    EXPECT_EQ(RankMgr::GetRewardByRanking(100, AGENT_Normal), "Item_Diamond_30,Item_Token_1200");
    EXPECT_EQ(RankMgr::GetRewardByRanking(1, Racing_Loop), "Item_Diamond_300,Item_Token_6000");
    // Places outside 1 to 100 and a mode without a board earn an empty text.
    EXPECT_EQ(RankMgr::GetRewardByRanking(101, PVP_Solo) + RankMgr::GetRewardByRanking(0, PVP_Solo) +
                  RankMgr::GetRewardByRanking(1, NONE),
              "");
}

} // namespace
