/*
 * Drives the daily and weekly tasks through registering, claiming, restarts and a moving clock.
 * One registered event can feed both managers, so the tests read the day's list and the week's
 * list after the same calls. A new day replaces the daily progress while the weekly one goes on
 * until its own week ends. The draw is random, so tests that need certain tasks narrow the pool
 * first or draw many times.
 */
#include "core/HouseNews.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "support/GameTest.h"

#include <set>

namespace {

using namespace std::chrono_literals;

class TasksTest : public GameTest {
protected:
    static TaskMgr& Tasks() { return *TaskMgr::Instance(); }
    static const std::vector<TaskData>& Day() { return Tasks().GetDailyTaskDatas()->taskDataList; }
    // A type that is absent makes the search stop at the end, and at() then throws instead of
    // reading past the list.
    static const WeekTaskData& Week(TaskType type) {
        const auto& tasks = WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList;
        return tasks.at(static_cast<std::size_t>(std::ranges::find(tasks, type, &WeekTaskData::taskType) -
                                                 tasks.begin()));
    }

    /// After the login and the film.
    void DrawOf(std::initializer_list<TaskType> types) {
        // Keeps the first two entries of the pool and drops the rest, then asks for just as many
        // tasks as remain. With two types that is four out of four, so the draw has no choice
        // left. The wanted tasks start at Day()[2].
        Tasks().allDailyTaskList.resize(2);
        for (const TaskType type : types)
            Tasks().allDailyTaskList.push_back({type, "", 1000, 5, ""});
        Tasks().dailyTaskNum = static_cast<int>(types.size()) + 2;
        Tasks().InitDailyTasks();
        RunFrames();
    }
};

TEST_F(TasksTest, TheFirstDayHasSixAndItsLoginCountsForTheWeek) {
    ASSERT_EQ(Day().size(), 6u);
    EXPECT_EQ(Day()[0].taskType, TaskType::DailyLogin);
    EXPECT_TRUE(Day()[0].IsComplete());
    EXPECT_EQ(Day()[1].taskType, TaskType::WatchAd);
    EXPECT_EQ(Day()[1].times, 0);
    std::set<TaskType> types;
    for (const TaskData& task : Day())
        types.insert(task.taskType);
    EXPECT_EQ(types.size(), 6u);
    EXPECT_EQ(Week(TaskType::DailyLogin).times, 1);
}

TEST_F(TasksTest, ProgressAndClaimsLastForTheirDayAndTheirWeek) {
    Tasks().RegisterTask(TaskType::WatchAd, 2);
    Tasks().Collect(1);
    // One more after the claim: 2 + 1 must give 3, so claiming neither stops nor resets the count.
    Tasks().RegisterTask(TaskType::WatchAd, 1);
    Tasks().RegisterTask(TaskType::Kills, 41);
    WeekTaskMgr::Instance()->Collect(1, 0);
    Restart(1h);
    EXPECT_EQ(Day()[1].times, 3);
    EXPECT_TRUE(Day()[1].collectd);

    // With the hour above this leads into the next day. The daily film falls back to 0 and can be
    // claimed anew, while the week keeps its 41 kills and its claimed first stage and counts a
    // second login.
    Skip(14h); // a game left running
    RunFrames(2);
    EXPECT_EQ(Day()[1].times, 0);
    EXPECT_FALSE(Day()[1].collectd);
    EXPECT_EQ(Week(TaskType::DailyLogin).times, 2);
    EXPECT_EQ(Week(TaskType::Kills).times, 41);
    EXPECT_TRUE(Week(TaskType::Kills).taskStatusList[0].collectd);
    EXPECT_FALSE(Week(TaskType::Kills).taskStatusList[1].collectd);
}

TEST_F(TasksTest, AWeekLastsFromMondayToSundayAndBeginsWithItsLogin) {
    int kills = 0, days = 1;
    // May 18 is a Monday, so ten past midnight begins a week, and the following Sunday at 23:50
    // still belongs to it. June 30 and July 1 are a Tuesday and a Wednesday: a new month alone
    // starts nothing. Expected kills run 5, 0, 5, 0, 5 and logins 2, 1, 2, 1, 2.
    for (const auto& [date, isNew] : {std::pair("2026-05-17 23:00:00", false),
                                      {"2026-05-18 00:10:00", true},
                                      {"2026-05-24 23:50:00", false},
                                      {"2026-06-30 09:00:00", true},
                                      {"2026-07-01 09:00:00", false}}) {
        // Registered before the clock moves, so these five belong to the old week and vanish if
        // the restart lands in a new one.
        Tasks().RegisterTask(TaskType::Kills, 5);
        kills = isNew ? 0 : kills + 5;
        days = isNew ? 1 : days + 1;
        RestartAt(date);
        RunFrames(2);
        EXPECT_EQ(Week(TaskType::Kills).times, kills) << date;
        EXPECT_EQ(Week(TaskType::DailyLogin).times, days) << date;
    }
}

TEST_F(TasksTest, AClockThatIsSetTwiceDrawsOnce) {
    Skip(24h);
    // The time arrives a second time for the same new day. A second draw would count another login
    // and give 3.
    EngineNotifications::RaiseGotServerTime();
    RunFrames(3);
    EXPECT_EQ(Week(TaskType::DailyLogin).times, 2);
}

TEST_F(TasksTest, NobodyIsAskedForWhatIsStillClosed) {
    using enum TaskType;
    const std::pair<const char*, std::set<TaskType>> players[]{
        {"passed up to 1-6", {}},
        {"passed up to 1-7", {TargetShooting}},
        {"passed up to 2-1", {TargetShooting, CashLevel}},
        {"passed up to 2-2", {TargetShooting, CashLevel, Pvp}}};
    for (const auto& [player, open] : players) {
        Give(player);
        std::set<TaskType> asked;
        // A single random draw could miss an open type. Thirty draws make it all but certain that
        // what is open turns up, and the comparison of sets fails as well if a closed type appears
        // even once.
        for (int day = 0; day < 30; ++day) {
            Tasks().InitDailyTasks();
            RunFrames(2);
            for (const TaskData& task : Day())
                if (task.taskType == TargetShooting || task.taskType == CashLevel || task.taskType == Pvp)
                    asked.insert(task.taskType);
        }
        EXPECT_EQ(asked, open) << player;
    }
}

TEST_F(TasksTest, WhatIsSpentCountsForTheFirstTaskOfItsType) {
    DrawOf({TaskType::SpendCash, TaskType::SpendCash});
    Give("2000 coins, 5 energy");
    ItemManager& items = *ItemManager::Instance();
    // Of 2000 coins 850 remain, so the cost of 9000 cannot be met and must not count. The 70 coins
    // gained do not lower the sum either, which leaves 1150, all of it on the first of the two
    // equal tasks.
    items.Cost(ItemType::Coin, 1150);
    items.Cost(ItemType::Coin, 9000);
    items.AddItem(ItemType::Coin, 70);
    items.Cost(ItemType::Power, 2);
    EXPECT_EQ(Day()[2].times, 1150);
    EXPECT_EQ(Day()[3].times, 0);
    EXPECT_EQ(Week(TaskType::SpendPower).times, 2) << "though no task of the day wants it";
}

TEST_F(TasksTest, APoolThatIsTooSmallLeavesTheOldTasks) {
    const LogWatch log;
    Tasks().RegisterTask(TaskType::WatchAd, 1);
    Tasks().RegisterTask(TaskType::Kills, 5);
    // Both pools are cut before a week passes, so the daily and the weekly draw each fail once and
    // log one error. The progress of 1 and 5 must outlive the failure.
    Tasks().allDailyTaskList.resize(5);
    WeekTaskMgr::Instance()->allWeekTaskList.resize(5);
    Skip(7 * 24h);
    RunFrames(2);
    EXPECT_EQ(log.Errors().size(), 2u);
    EXPECT_EQ(Day()[1].times, 1);
    EXPECT_EQ(Week(TaskType::Kills).times, 5);
}

} // namespace
