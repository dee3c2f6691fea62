// The player's clock may be wrong for a while. Nothing is lost to it, and nothing waits for a date that it
// made up.
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/RefillTimer.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/side/TargetManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;

class WrongClockTest : public GameTest {
protected:
    /// Long enough for the host to tell of boards and seasons.
    void Look(std::string_view date) {
        RestartAt(date);
        Run(1);
    }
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
    static constexpr const char* All = "level 2, best run 500, rank paid";
    static constexpr const char* Nothing = "level 0, best run 0";
};

TEST_F(WrongClockTest, PassLadderAndSeasonOutlastOneStartAtAnotherDateButNotTwo) {
    Look("2026-05-13 10:00:00");
    const int season = RankMgr::GetPeriod(RankMode::PVP_Solo);
    Earn();
    for (const char* date : {"2027-06-17 10:00:00", "2026-05-13 11:00:00", "2010-01-01 00:00:00",
                             "2026-05-14 10:00:00", "2027-06-17 10:00:00"}) {
        Look(date);
        const bool isAhead = std::string_view(date).starts_with("2027"); // there the next ones begin
        EXPECT_EQ(Earned(), isAhead ? std::string(Nothing) + ", rank paid" : All) << date;
        EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), season) << date;
        EXPECT_GT(RankMgr::GetSettleTime(RankMode::PVP_Solo), TimeMgr::Instance()->NowTime()) << date;
    }
    Look("2027-06-17 10:01:00");
    EXPECT_EQ(Earned(), Nothing);
    EXPECT_GT(RankMgr::GetPeriod(RankMode::PVP_Solo), season);

    Earn();
    Look("2026-05-15 10:00:00");
    Look("2026-05-15 11:00:00");
    EXPECT_EQ(Earned(), All);
    EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), season) << "taken back";
    EXPECT_LE(PermitManager::Instance()->EndTime(), TimeMgr::Instance()->NowTime().AddDays(30));
}

TEST_F(WrongClockTest, ADateThatLastsForADayCounts) {
    Look("2026-05-13 10:00:00");
    Earn();
    Look("2027-06-17 10:00:00");
    Skip(25h);
    Run(1);
    EXPECT_LT(PermitManager::Instance()->Point(), PermitManager::PointsOfLevel);
}

TEST_F(WrongClockTest, APassThatEndedTwelveDaysEarlyGoesOnWhenTheClockIsBack) {
    const PermitManager* pass = PermitManager::Instance();
    const auto look = [&](std::string_view date) {
        Look(date);
        pass = PermitManager::Instance();
    };
    look("2026-06-05 10:00:00");
    const Date end = pass->EndTime();
    const int coins = Count(ItemType::Coin), earned = 250 - pass->Point();
    PermitManager::Instance()->SetPoint(earned);

    look("2026-06-17 10:00:00");
    EXPECT_EQ(Count(ItemType::Coin), coins + 7000) << "what was reached comes at once";
    EXPECT_LT(pass->Point(), 100);
    PermitManager::Instance()->SetPoint(100);
    for (const char* date : {"2026-06-06 10:00:00", "2026-06-11 10:00:00"}) {
        look(date);
        EXPECT_GE(pass->Point(), 350) << "with what was earned meanwhile";
        EXPECT_EQ(pass->EndTime(), end);
        EXPECT_EQ(Count(ItemType::Coin), coins + 7000) << "no reward comes twice";
        EXPECT_TRUE(pass->AdsFree()) << "that was the first reward";
    }

    look("2026-06-12 11:00:00");
    EXPECT_LT(pass->Point(), 100);
    PermitManager::Instance()->SetPoint(200);
    for (const char* date : {"2026-06-13 10:00:00", "2026-06-05 10:00:00", "2026-06-14 10:00:00"}) {
        look(date);
        EXPECT_EQ(PermitManager::LevelOf(pass->Point()), 2) << "a clock that is behind leads to no old pass";
    }
}

TEST_F(WrongClockTest, AnEmptyBatteryCostsNothing) {
    Look("2026-05-13 10:00:00");
    const int season = RankMgr::GetPeriod(RankMode::PVP_Solo);
    const Date end = PermitManager::Instance()->EndTime();
    Earn();
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 30);
    for (int start = 0; start < 3; ++start) {
        Look("1970-01-01 00:00:00");
        EXPECT_EQ(Earned(), All);
        EXPECT_LE(PermitManager::Instance()->EndTime(), TimeMgr::Instance()->NowTime().AddDays(30));
    }
    for (const char* date : {"2026-05-14 10:00:00", "2026-05-14 11:00:00"}) {
        Look(date);
        EXPECT_EQ(Earned(), All);
        EXPECT_EQ(PermitManager::Instance()->EndTime().Midnight(), end.Midnight());
        EXPECT_EQ(RankMgr::GetPeriod(RankMode::PVP_Solo), season);
        EXPECT_EQ(WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList[1].times, 30);
    }
}

TEST_F(WrongClockTest, TwoWrongDatesCostNoTasksOfTheWeek) {
    Look("2026-05-13 10:00:00");
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 30);
    for (const char* date : {"2027-06-17 10:00:00", "2010-01-01 00:00:00", "2026-05-14 10:00:00"})
        Look(date);
    EXPECT_EQ(WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList[1].times, 30);
}

TEST_F(WrongClockTest, AStartPastMidnightCostsNoTasksOfTheDayNorOfTheNext) {
    const auto films = [] { return TaskMgr::Instance()->GetDailyTaskDatas()->taskDataList.at(1).times; };
    Look("2026-05-13 20:00:00");
    TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, 1);
    Look("2026-05-14 04:00:00");
    EXPECT_EQ(films(), 0);
    TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, 2);
    Look("2026-05-13 21:00:00");
    EXPECT_EQ(films(), 1);
    Look("2026-05-14 10:00:00");
    EXPECT_EQ(films(), 2);
    EXPECT_EQ(WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList[0].times, 2) << "two visits";
}

TEST_F(WrongClockTest, TheStarsOfAWrongWeekAreNotLost) {
    Look("2026-05-13 10:00:00");
    Look("2026-05-20 10:00:00");
    const int stars = PermitManager::Instance()->Point();
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 41);
    Look("2026-05-13 11:00:00");
    EXPECT_GT(PermitManager::Instance()->Point(), stars);
}

TEST_F(WrongClockTest, WhatWasBegunWhileItWasAheadWaitsNoLongerThanEver) {
    RestartAt("2027-06-17 10:00:00");
    Give("0 energy, 0 of Ticket, 90000 coins, holds weapon 110");
    Run(1); // what has come back meanwhile
    Give("0 energy, 0 of Ticket");
    WeaponManager::Weapon rifle = WeaponManager::Instance()->GetWeaponData("110");
    for (int level = 0; level < 5 && rifle->GetWaitTime(ComponentCategory::body).empty(); ++level)
        rifle->UpgradeWithCoin(ComponentCategory::body);
    TargetManager::Instance()->CountWin();
    const int rounds = TargetManager::Instance()->FreeRounds();

    RestartAt("2026-05-13 10:00:00");
    EXPECT_GT(TargetManager::Instance()->FreeRounds(), rounds) << "a new day";
    EXPECT_EQ(Count(ItemType::Power), 0);
    const std::string ready =
        WeaponManager::Instance()->GetWeaponData("110")->GetWaitTime(ComponentCategory::body);
    EXPECT_TRUE(ready > "2026-05-13" && ready < "2026-05-15") << ready;
    for (int minute = 0; minute < 11; minute += 5) { // also when he never stays for long
        Restart(5min);
        Run(1);
    }
    EXPECT_EQ(Count(ItemType::Power), 1);
    EXPECT_EQ(Count(ItemType::Ticket), 1);
}

} // namespace
