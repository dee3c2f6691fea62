// The player's clock may be wrong for a while. A period that has ended has ended, and what was reached in it
// is paid; nothing else is lost, comes twice, or waits for a date that the clock made up.
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/side/TargetManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;

// Plays with a clock that nobody vouches for, so the game itself has to judge each date that the
// machine shows. The tests do something worth keeping, restart at other dates, and check what was
// kept, what was paid and which date the game goes by.
class WrongClockTest : public GameTest {
protected:
    WrongClockTest() : GameTest({.isClockSynchronised = false}) { Run(SecondsOfHost); }

    // The date is what the machine shows, and the game may go by another one. The second of play
    // afterwards matters: without it a check would come before boards and seasons have been
    // brought up to date.
    void Look(std::string_view date) {
        RestartAt(date);
        Run(SecondsOfHost);
    }
    // Sixteen characters reach as far as the minute, so the seconds that the tests play do not
    // spoil a comparison.
    static std::string Now() { return WriteDate(TimeMgr::Instance()->NowTime()).substr(0, 16); }
    // Leaves one mark each on the pass, the rank rewards and the endless run. 250 points make
    // level 2, with half a level over. Earned() reads the same three marks back as one text, so a
    // failed comparison shows at once which of them went missing.
    static void Earn() {
        PermitManager::Instance()->SetPoint(250);
        PvpMgr::SetLevelUpReward(PvpMode::Solo, 2, true);
        AgentMgr::SetMaxScoreLoop(500);
        AgentMgr::UploadScore(500, AgentMgr::Mode::LOOP);
    }
    static std::string Earned() {
        return "level " + std::to_string(PermitManager::LevelOf(PermitManager::Instance()->Point())) +
               ", best run " + std::to_string(AgentMgr::MaxScoreLoop()) +
               (PvpMgr::CheckLevelUpReward(PvpMode::Solo, 2) ? ", rank paid" : "");
    }
    static constexpr double SecondsOfHost = 1; ///< then it has told of boards and seasons
    static constexpr const char* All = "level 2, best run 500, rank paid";
    static constexpr const char* Nothing = "level 0, best run 0";
};

TEST_F(WrongClockTest, ADateCountsWhenItIsLikelyOrWhenTheNextStartFindsItToo) {
    struct Start {
        const char *machine, *game;
    };
    // The rows are one chain of starts, so their order matters. 2027-06-17 is doubted and the game
    // stays at 2026-07-10; 1970 is refused even the second time. Eight hours back, from 20:00 to
    // 12:00, is doubted too, but 13:00 at the next start fits 12:00 and is believed. In the same
    // way 2027-06-20 confirms 2027-06-17.
    for (const auto& [machine, game] : {Start{"2026-07-10 09:00", "2026-07-10 09:00"}, // eight weeks later
                                        {"2027-06-17 10:00", "2026-07-10 09:00"},
                                        {"1970-01-01 00:00", "2026-07-10 09:00"},
                                        {"1970-01-01 00:00", "2026-07-10 09:00"},
                                        {"2026-07-11 20:00", "2026-07-11 20:00"},
                                        {"2026-07-11 12:00", "2026-07-11 20:00"},
                                        {"2026-07-11 13:00", "2026-07-11 13:00"},
                                        {"2027-06-17 10:00", "2026-07-11 13:00"},
                                        {"2027-06-20 10:00", "2027-06-20 10:00"}}) {
        Look(std::string(machine) + ":00");
        EXPECT_EQ(Now(), game) << machine;
    }
    Begin({});
    Look("2010-01-01 00:00:00");
    EXPECT_EQ(Now(), "2010-01-01 00:00") << "a clock that is synchronised is right";
}

TEST_F(WrongClockTest, ADateThatLastsForTenMinutesOfPlayCounts) {
    Earn();
    Look("2027-06-17 10:00:00");
    // Nine minutes are too few for the doubted date, and two more make eleven, past the ten that
    // it needs. Only then do pass and season end. Each skip is followed by a second of play in
    // which the game can notice the time.
    Skip(9min);
    Run(1);
    EXPECT_EQ(Earned(), All);
    Skip(2min);
    Run(1);
    EXPECT_EQ(Now(), "2027-06-17 10:11");
    EXPECT_EQ(Earned(), Nothing);
}

TEST_F(WrongClockTest, AYearAheadAndBackEndsPassAndSeasonOnce) {
    Look("2026-05-13 11:00:00");
    Earn();
    const int coins = Count(ItemType::Coin), season = RankMgr::GetPeriod(RankMode::PVP_Solo);
    // Each of these dates contradicts the one before, so none is confirmed and everything earned
    // stays.
    for (const char* date : {"2027-06-17 10:00:00", "2026-05-13 12:00:00", "2027-06-17 10:00:00"}) {
        Look(date);
        EXPECT_EQ(Earned(), All) << date;
    }
    // One day after the doubted 2027-06-17, so this start confirms it. The periods end now and pay
    // 7000 coins, once, although the year 2027 was seen twice before.
    Look("2027-06-18 10:00:00");
    EXPECT_EQ(Earned(), Nothing);
    EXPECT_EQ(Count(ItemType::Coin), coins + 7000);
    const int next = RankMgr::GetPeriod(RankMode::PVP_Solo);
    EXPECT_GT(next, season);

    Earn();
    // The first start back in 2026 is doubted and the second, an hour later, is believed. What was
    // earned in the new periods must outlast both, and the season's number must not fall back to
    // an old one.
    for (const char* date : {"2026-05-14 10:00:00", "2026-05-14 11:00:00"}) {
        Look(date);
        EXPECT_EQ(Earned(), All);
        EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), next);
    }
    const Date now = TimeMgr::Instance()->NowTime();
    // Periods begun in 2027 would otherwise end more than a year from now. Once the clock is back,
    // their ends have to lie within the usual length, 30 days for the pass and 28 for the season.
    EXPECT_LE(PermitManager::Instance()->EndTime(), now.AddDays(30));
    EXPECT_LE(RankMgr::GetSettleTime(RankMode::PVP_Solo), now.AddDays(28));
    // 37 days after 2026-05-14, so longer than either period may last. Both end and pay another
    // 7000 coins, which makes 14,000 in all, and the season moves on by exactly one.
    Look("2026-06-20 10:00:00");
    EXPECT_EQ(Earned(), Nothing) << "neither lasts for years";
    EXPECT_EQ(Count(ItemType::Coin), coins + 14'000);
    EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), next + 1);
}

TEST_F(WrongClockTest, AClockThatIsSetRightBringsBackNoOldPass) {
    const PermitManager* pass = PermitManager::Instance();
    PermitManager::Instance()->SetPoint(3000);
    Look("2026-06-16 10:00:00");
    // Counted after the first pass has ended and been paid, so that a second payment for it would
    // show up below.
    const int coins = Count(ItemType::Coin);
    PermitManager::Instance()->SetPoint(2400);
    // Five days back, confirmed an hour later, and then ahead again. The new pass keeps its 2400
    // points, which are level 24, and the reward of that level can still be collected.
    for (const char* date : {"2026-06-11 10:00:00", "2026-06-11 11:00:00", "2026-06-16 12:00:00"}) {
        Look(date);
        pass = PermitManager::Instance();
        EXPECT_EQ(PermitManager::LevelOf(pass->Point()), 24) << date;
        EXPECT_TRUE(pass->CanCollect(24, PermitType::Special)) << date;
        EXPECT_EQ(Count(ItemType::Coin), coins) << "the old one was paid";
    }
}

TEST_F(WrongClockTest, AnEmptyBatteryCostsNothing) {
    const int season = RankMgr::GetPeriod(RankMode::PVP_Solo);
    const Date end = PermitManager::Instance()->EndTime();
    Earn();
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 30);
    // A machine without power may start in 1970, even twice running, or in 2010. The last two
    // dates are right ones, an hour apart, so the game also has to find its way back without loss.
    for (const char* date : {"1970-01-01 00:00:00", "1970-01-01 00:00:00", "2010-01-01 00:00:00",
                             "2026-05-14 10:00:00", "2026-05-14 11:00:00"}) {
        Look(date);
        EXPECT_EQ(Earned(), All);
        // Only the day is compared; the hour of the end may differ.
        EXPECT_EQ(PermitManager::Instance()->EndTime().Midnight(), end.Midnight());
        EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), season);
        EXPECT_EQ(WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList[1].times, 30);
    }
}

TEST_F(WrongClockTest, TheStarsOfAWrongWeekAreNotLost) {
    Look("2026-05-20 10:00:00");
    // Noted before the kills, so that the stars for them count as a gain. The clock then goes back
    // exactly one week, and a second start confirms it; the points must have risen all the same.
    const int stars = PermitManager::Instance()->Point();
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 41);
    Look("2026-05-13 11:00:00");
    Look("2026-05-13 12:00:00");
    EXPECT_GT(PermitManager::Instance()->Point(), stars);
}

TEST_F(WrongClockTest, WhatWasBegunWhileItWasAheadWaitsNoLongerThanEver) {
    Begin({.date = "2027-06-17 10:00:00", .isClockSynchronised = false});
    // Energy and tickets are emptied twice, because some come back during the second of play
    // between. The waits to be tested thus start from zero in 2027.
    Give("0 energy, 0 of Ticket, 90000 coins, holds weapon 110");
    Run(1); // what has come back meanwhile
    Give("0 energy, 0 of Ticket");
    WeaponManager::Weapon rifle = WeaponManager::Instance()->GetWeaponData("110");
    // Upgrades until one has to be waited for, which gives a date of completion reckoned from
    // 2027. Five tries are the limit, so the loop ends even if no wait comes up.
    for (int level = 0; level < 5 && rifle->GetWaitTime(ComponentCategory::body).empty(); ++level)
        rifle->UpgradeWithCoin(ComponentCategory::body);
    TargetManager::Instance()->CountWin();
    const int rounds = TargetManager::Instance()->FreeRounds();

    RestartAt("2026-05-13 09:00:00");
    // The second start confirms the first. From here on the waits must be reckoned from 2026.
    RestartAt("2026-05-13 10:00:00");
    EXPECT_GT(TargetManager::Instance()->FreeRounds(), rounds) << "a new day";
    EXPECT_EQ(Count(ItemType::Power), 0);
    const std::string ready =
        WeaponManager::Instance()->GetWeaponData("110")->GetWaitTime(ComponentCategory::body);
    // Dates written with the year first sort as text just as they do in time. The upgrade must be
    // ready within about two days of the right date, not in 2027.
    EXPECT_TRUE(ready > "2026-05-13" && ready < "2026-05-15") << ready;
    // Three rounds, at 0, 5 and 10, make fifteen minutes away with a second of play after each.
    // The short absences have to add up to one energy and one ticket.
    for (int minute = 0; minute < 11; minute += 5) { // also when he never stays for long
        Restart(5min);
        Run(1);
    }
    EXPECT_EQ(Count(ItemType::Power), 1);
    EXPECT_EQ(Count(ItemType::Ticket), 1);
}

} // namespace
