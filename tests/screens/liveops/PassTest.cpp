/*
 * Follows the pass from points to rewards and across the end of a season. Points come from daily
 * and weekly tasks, a hundred of them make a level, and each level offers a blue and a yellow
 * reward. The tests mix taps in the window with direct calls to PermitManager and TaskMgr, and
 * move the clock with Skip, Restart and RestartAt to cross midnights and seasons. What is checked
 * in the end is mostly what the player owns, so that a reward paid twice or lost shows up.
 */
#include "app/GameController.h"
#include "app/Reward.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/settlement/MissionExit.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/pass/PassTask.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/progress/Campaign.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;

class PassTest : public GameTest {
protected:
    static constexpr PanelName Window = PanelName::GamePassPanel;

    static PermitManager& Pass() { return *PermitManager::Instance(); }
    // Builds the path to a part of one reward cell: row 1 with "com_blue" gives
    // "list_all[1].com_blue.btn_item". The row equals the level, with row 0 open from the start.
    static std::string Cell(int row, const char* track, const char* button = "btn_item") {
        return "list_all[" + std::to_string(row) + "]." + track + '.' + button;
    }
    static std::string Bar() {
        return TextOf(Window, "bar_level.text_level") + ": " + TextOf(Window, "bar_level.title");
    }
    // Collects one reward and clears the screen after it. A second reward window may follow the
    // first, so it looks again after 2 s and closes that one too before it waits for the end.
    void Take(int row, const char* track) {
        Tap(Window, Cell(row, track), 2);
        Tap(PanelName::GetRewardWindow, "btn_close");
        Run(2);
        if (Sees(PanelName::GetRewardWindow))
            Tap(PanelName::GetRewardWindow, "btn_close");
        AwaitGone(PanelName::GetRewardWindow);
    }

    LogWatch log;
};

TEST_F(PassTest, ATaskTurnsTheLevelAndBothRewardsAreTakenOnce) {
    // SetPoint adds to the points, as later tests rely on. Here 95 are one task short of a level:
    // the task brings 10, and 105 read as level 1 with 5/100.
    Pass().SetPoint(95);
    Show(Window);
    EXPECT_EQ(Bar(), "0: 95/100");
    EXPECT_TRUE(Sees(Window, "btn_mission.img_new"));
    // Level 1 isn't reached yet, so this tap may only explain the cell and must not collect it.
    Tap(Window, Cell(1, "com_blue", "btn_tip"));
    EXPECT_FALSE(Pass().IsCollected(1, PermitType::Normal));

    Tap(Window, "btn_mission");
    Tap(Window, "list_mission[0].btn_get", 2); // the film's row comes under the finger
    Run(0.3);
    // Eight pictures fly over the window while the points are on their way. They have to be gone
    // by the time the bar has its new value, or each claim would leave some behind.
    EXPECT_EQ(Child<ui::Group>(Window, "sky").Children().size(), 8u);
    Run(2);
    EXPECT_EQ(Bar(), "1: 5/100");
    EXPECT_TRUE(Child<ui::Group>(Window, "sky").Children().empty());
    EXPECT_TRUE(Sees(Window, "list_mission[5].complete") && Sees(Window, "btn_award.img_new"));

    const int coins = Count(ItemType::Coin), diamonds = Count(ItemType::Diamond);
    Tap(Window, "btn_award");
    Take(1, "com_blue");
    Take(1, "com_yellow");
    // Amounts and points are read after a restart, so the saved state is what counts. Neither
    // reward may be offered again there.
    Restart();
    EXPECT_EQ(Pass().Point(), 105);
    EXPECT_EQ(Count(ItemType::Coin), coins + 2000);
    EXPECT_EQ(Count(ItemType::Diamond), diamonds + 10);
    EXPECT_FALSE(Pass().CanCollect(1, PermitType::Normal) || Pass().CanCollect(1, PermitType::Special));
}

TEST_F(PassTest, AFilmThatComesUnderTheHandWaitsUntilItHasBeenSeen) {
    Show(Window, GamePassPanelItem{.showsTasks = true});
    const auto& films = HostService::Current()->films;
    Wait("the task", [&] { return CanTap(Window, "list_mission[0].btn_get"); });
    // The place is kept as a point on the screen and not as a path. After the first press the rows
    // move up, and the next presses hit whatever button has come to lie there.
    const glm::vec2 place = Child(Window, "list_mission[0].btn_get").InRoot().Middle();
    for (int press = 0; press < 4; ++press) {
        TapAt(place);
        EXPECT_FALSE(films.IsRunning()) << press;
        EXPECT_TRUE(IsOnPage(Window, "list_mission[0].btn_get.touch", "off")) << press;
        Run(0.7);
    }
    // Every press came 0.7 s after the one before and found the button off. Left alone for 1.2 s
    // after the last press, it is up again and the same press starts the film.
    Run(0.5);
    EXPECT_TRUE(IsOnPage(Window, "list_mission[0].btn_get.touch", "up"));
    TapAt(place);
    EXPECT_TRUE(films.IsRunning());
}

TEST_F(PassTest, WhoCollectsOnAndOnDoesNotEndOnTheMap) {
    TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, 2);
    Show(Window, GamePassPanelItem{.showsTasks = true});
    Wait("the task", [&] { return CanTap(Window, "list_mission[0].btn_get"); });
    const glm::vec2 place = Child(Window, "list_mission[0].btn_get").InRoot().Middle();
    // Five quick presses on one spot: two collect the ready tasks at 10 points each, and the rest
    // land on a task that would lead out of the window. They must do nothing until the hand has
    // paused, as the press after 3 s shows.
    for (int press = 0; press < 5; ++press, Run(0.7))
        TapAt(place);
    EXPECT_EQ(Pass().Point(), 20) << "two were ready";
    EXPECT_TRUE(Sees(Window));
    Run(3);
    TapAt(place);
    EXPECT_FALSE(Sees(Window));
}

TEST_F(PassTest, EnergyThatWouldNotFitWaitsWithoutASign) {
    Pass().SetPoint(300);
    Give("46 energy");
    // Takes everything up to level 3 but the blue reward of row 3, so that what IsHaveCanGet says
    // depends on that one alone. It holds 5 energy.
    for (const PermitType track : {PermitType::Normal, PermitType::Special})
        for (const char* row : {"0", "1", "2", "3"})
            if (std::string_view(row) != "3" || track == PermitType::Special)
                Pass().RewardCollect(row, track);
    EXPECT_FALSE(Pass().IsHaveCanGet());
    Show(Window);
    Tap(Window, "btn_award");
    // The store ends at 50. From 46 the 5 would make 51, so the tap pays nothing; from 45 they
    // make exactly 50 and the reward is both announced and paid.
    Tap(Window, Cell(3, "com_blue"));
    EXPECT_EQ(Count(ItemType::Power), 46);
    Give("45 energy");
    EXPECT_TRUE(Pass().IsHaveCanGet());
    Take(3, "com_blue");
    EXPECT_EQ(Count(ItemType::Power), 50);
}

TEST_F(PassTest, ForAnOwnedThingItShowsWhatComesInstead) {
    // Reads the number on the yellow cell of level 10. It is 1 while the gear itself is to come
    // and the amount of tokens once that gear is owned.
    const auto tokens = [&] { return TextOf(Window, Cell(10, "com_yellow", "btn_item.text_num")); };
    Pass().SetPoint(1000);
    Show(Window);
    EXPECT_EQ(tokens(), "1");
    Press("Escape");
    Give("owns gear 203");
    const int before = Count(ItemType::Token);
    Show(Window);
    // The promise is read before the reward is taken, since afterwards the cell shows the gear
    // again.
    const std::string promised = tokens();
    Take(10, "com_yellow");
    EXPECT_EQ(promised, std::to_string(Count(ItemType::Token) - before));
    EXPECT_EQ(tokens(), "1") << "it is taken";
}

TEST_F(PassTest, ItOpensOnTheTasksWhenTheyAreMeantOrOnlyTheyHaveSomethingToCollect) {
    Show(Window, GamePassPanelItem{.showsTasks = true});
    EXPECT_TRUE(Sees(Window, "list_mission"));
    const std::string ofToday = TextOf(Window, "text_desc");
    Tap(Window, "btn_weekly");
    EXPECT_NE(TextOf(Window, "text_desc"), ofToday);
    // Opened without a wish, the window prefers the rewards as long as one can be taken. Once both
    // of row 0 are gone, only a task is left to collect, and it opens on the list of tasks.
    Show(Window);
    EXPECT_FALSE(Sees(Window, "list_mission"));
    Take(0, "com_blue");
    Take(0, "com_yellow");
    Windows().HidePanelNew(Window, {}, true);
    Show(Window);
    EXPECT_TRUE(Sees(Window, "list_mission[0].btn_get"));
}

TEST_F(PassTest, TheBarEndsOnTheTotalHoweverGainsFollowEachOther) {
    Show(Window);
    const auto gain = [&](int points, double seconds) {
        Pass().SetPoint(points);
        Run(seconds);
        return Bar();
    };
    // Each gain arrives while the bar may still be moving from the last one. The sum 90 + 20 + 30
    // = 140 has to be reached all the same, as level 1 with 40/100.
    gain(90, 0.2);
    gain(20, 0.2);
    EXPECT_EQ(gain(30, 3), "1: 40/100");
    EXPECT_TRUE(log.Has(R"(goldpass {"passlevel":"1")")) << "a level that was overtaken is still told";
    // 140 + 2900 = 3040 points exceed the 3000 of level 30. From there the bar shows the end
    // instead of a count, and 10 more points change nothing.
    EXPECT_EQ(gain(2900, 3), "30: m a x");
    EXPECT_EQ(gain(10, 0.1), "30: m a x");
    EXPECT_EQ(Child<ui::List>(Window, "list_all").Offset(), 0);
}

TEST_F(PassTest, ASeasonEndsInTheOpenWindowAndItsRewardsComeAgain) {
    const int coins = Count(ItemType::Coin), tokens = Count(ItemType::Token);
    // 250 points open rows 0 to 2. Only row 0 is taken by hand, and its yellow reward also keeps
    // the interstitials away until the season is over.
    Pass().SetPoint(250);
    Show(Window);
    Take(0, "com_blue");
    EXPECT_EQ(TextOf(Window, Cell(0, "com_yellow") + ".text_num"), "300");
    Take(0, "com_yellow");
    QVSDKManager::Instance()->ShowAdAndVideo(5);
    EXPECT_FALSE(log.Has("interstitial"));
    EXPECT_EQ(Count(ItemType::Token), tokens + 300);

    Skip(29 * 24h);
    Run(1);
    EXPECT_TRUE(Pass().AdsFree());
    Skip(3 * 24h);
    Run(1);
    EXPECT_TRUE(Bar().starts_with("0: ")) << Bar();
    // The 7000 include the 1000 coins taken by hand from row 0, so 6000 come at the season's end.
    // The new season then offers the same 1000 again.
    EXPECT_EQ(Count(ItemType::Coin), coins + 7000) << "what was reached and not taken";
    EXPECT_EQ(Pass().EndTime().Midnight(), TimeMgr::Instance()->NowTime().AddDays(30).Midnight());
    QVSDKManager::Instance()->ShowAdAndVideo(5);
    EXPECT_TRUE(log.Has("interstitial"));
    Take(0, "com_blue");
    EXPECT_EQ(Count(ItemType::Coin), coins + 8000);

    Pass().SetPoint(150);
    // Claims all that can be claimed, because tasks that are done but not collected still bring
    // points when their time runs out. With none left the new season must start at exactly 0;
    // after the first change only the level could be checked.
    for (const SelectTask list : {SelectTask::Day, SelectTask::week})
        for (const PassTask& task : PassTask::Of(list))
            task.Claim();
    Run(3);
    EXPECT_FALSE(Bar().starts_with("0: ")) << Bar();
    Skip(31 * 24h);
    Run(1);
    EXPECT_EQ(Bar(), "0: 0/100") << "also when no task waits to be collected";
}

TEST_F(PassTest, WhoComesOnSaturdaysGetsAtOnceWhatTheLastSeasonHasLeft) {
    Pass().SetPoint(350);
    Give("48 energy");
    const int coins = Count(ItemType::Coin);
    // Two visits two weeks apart, with no day between them on which the game could have noticed
    // that the season ended. The second one has to settle it.
    for (const char* date : {"2026-05-30", "2026-06-13"})
        RestartAt(date);
    RunFrames(2);
    EXPECT_LT(Pass().Point(), 100);
    EXPECT_GT(Pass().EndTime(), TimeMgr::Instance()->NowTime().AddDays(29));
    EXPECT_EQ(Count(ItemType::Coin), coins + 7000);
    Show(PanelName::HomePanel);
    AwaitWindow(PanelName::GetRewardWindow);
    EXPECT_EQ(Count(ItemType::Power), 48) << "five more would not fit";
    Give("20 energy");
    // At 48 the 5 energy had to wait. With 20 they fit and make 25 at the first start; the second
    // start must leave it at 25, or they would be paid again each time.
    for (int start = 0; start < 2; ++start) {
        Restart();
        RunFrames(2);
        EXPECT_EQ(Count(ItemType::Power), 25) << "they come when there is room, and once";
    }
}

TEST_F(PassTest, WhatAnOlderGameHasNotPaidYetComes) {
    const int coins = Count(ItemType::Coin);
    PermitDatas older = Pass().Save();
    // Puts a copy of the record into its own list of earlier seasons and gives that copy 250
    // points with nothing taken. That is a season still owed.
    older.before = {older};
    older.before[0].point = 250;
    Pass().Load(&older);
    // The server time is announced twice on purpose: the debt of 7000 coins must be paid by one of
    // the two and not by both.
    for (int setting = 0; setting < 2; ++setting)
        EngineNotifications::RaiseGotServerTime();
    EXPECT_EQ(Count(ItemType::Coin), coins + 7000);
}

TEST_F(PassTest, TasksThatAreDoneBeforeMidnightCountWhenTheyWereNotCollected) {
    // Ten minutes before a Sunday ends, the 20 minutes skipped below close the day and the week
    // together, so both lists of tasks are settled at once.
    RestartAt("2026-05-17 23:50:00"); // a Sunday
    RunFrames(2);
    const int points = Pass().Point();
    TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, 2);
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 95);
    const auto today = PassTask::Of(SelectTask::Day);
    // With 95 kills the weekly steps at 40 and 90 are done, and the second day is the third step,
    // at 25 points each.
    int done = 3 * 25; // steps of the week: two of kills, and the second day
    for (const PassTask& task : today)
        done += task.IsClaimable() ? task.point : 0;
    Skip(20min);
    RunFrames(2);
    // Guards the test itself: 75 points of the week and at least 20 of the day must have been
    // open, or the sum below would prove little.
    EXPECT_GE(done, 95);
    EXPECT_EQ(Pass().Point(), points + done);
}

TEST_F(PassTest, AFullPassCallsForNoTask) {
    // At 2990 one gain of 10 is missing to the full 3000, and a finished task still calls. Once
    // full, the tasks fall silent though more are done, while the rewards can still be taken.
    Pass().SetPoint(2990);
    EXPECT_TRUE(PermitManager::HaveTaskOver());
    Pass().SetPoint(10);
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 95);
    EXPECT_FALSE(PermitManager::HaveTaskOver() || PermitManager::WeekHaveCanGet());
    EXPECT_TRUE(Pass().IsHaveCanGet());
    Show(Window);
    EXPECT_FALSE(Sees(Window, "btn_mission.img_new"));
    Tap(Window, "btn_mission");
    for (const char* row : {"list_mission[0].btn_get", "list_mission[1].btn_get"})
        EXPECT_FALSE(Sees(Window, row));
}

TEST_F(PassTest, ARifleThatIsOwnedComesAsItsPrice) {
    Give("owns weapon 109");
    const GetRewardItem price = WeaponManager::Instance()->ReturnWeaponPrice("109");
    // The price's id is turned back into an item type so that the right purse is counted. It has
    // to name one, for the result is followed without a check.
    const ItemType currency = *MemberOf<ItemType>(price.id);
    const int before = Count(currency);
    Pass().SetPoint(3000);
    Show(Window);
    Run(1);
    Tap(Window, Cell(30, "com_yellow"), 2);
    EXPECT_EQ(Count(currency), before + price.getCount);
    EXPECT_TRUE(TextOf(PanelName::GetRewardWindow, "Text_desc").starts_with("You own Drawknife"));
}

TEST_F(PassTest, TheOpenWindowGetsTheTasksOfANewDay) {
    Show(Window);
    Tap(Window, "btn_mission");
    // The first press collects the task that is ready from the start; the film's row then moves up
    // to index 0 and the same path leads to the film.
    Tap(Window, "list_mission[0].btn_get");
    Run(2);
    Tap(Window, "list_mission[0].btn_get");
    WatchFilm();
    EXPECT_EQ(TextOf(Window, "list_mission[0].text_progress"), "1/2");
    Skip(24h);
    Run(1);
    // On the new day the ready task is back on top and the film is again the second row, at 0/2.
    // Collecting brings 10 for each of the two days.
    EXPECT_EQ(TextOf(Window, "list_mission[1].text_progress"), "0/2");
    Tap(Window, "list_mission[0].btn_get", 2);
    EXPECT_EQ(Pass().Point(), 20);
}

TEST_F(PassTest, TheStepsOfAWeekAreClaimedOneByOne) {
    Show(Window);
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 95);
    Tap(Window, "btn_mission");
    EXPECT_TRUE(Sees(Window, "btn_weekly.lab_tip"));
    Tap(Window, "btn_weekly");
    // The task of kills has steps at 40, 90 and 160. The count of 95 is kept from step to step, so
    // two claims follow each other before the third step shows 95/160 and drops below the tasks
    // that can be collected.
    for (const char* progress : {"95/40", "95/90"}) {
        EXPECT_EQ(TextOf(Window, "list_mission[0].text_progress"), progress);
        Tap(Window, "list_mission[0].btn_get", 2);
        Run(0.5);
    }
    EXPECT_EQ(TextOf(Window, "list_mission[1].text_progress"), "95/160");
    // 195 kills complete the last step. Its claim works once, and three steps at 25 points make
    // 75.
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 100);
    const PassTask last = PassTask::Of(SelectTask::week).front();
    EXPECT_TRUE(last.Claim());
    EXPECT_FALSE(last.Claim());
    EXPECT_EQ(Pass().Point(), 75);

    Press("Escape");
    AwaitGone(Window);
    Show(Window);
    Tap(Window, "btn_mission");
    EXPECT_EQ(TextOf(Window, "list_mission[5].text_progress"), "160/160") << "the tab outlives hiding";
}

TEST_F(PassTest, AShortcutNeedsItsLevel) {
    // Changes a copy of the day's record and loads it back, which puts a chosen task in the third
    // row instead of waiting for it to be dealt.
    DailyTaskDatas day = *TaskMgr::Instance()->GetDailyTaskDatas();
    day.taskDataList.resize(3);
    day.taskDataList[2].taskType = TaskType::Pvp; // dealt by an older game
    TaskMgr::Instance()->Load(&day);
    Show(Window);
    Tap(Window, "btn_mission");
    // The way to the duels isn't open yet, so the press must leave the window standing. After 2-2
    // the same press leads there and picks the second chapter.
    Tap(Window, "list_mission[2].btn_get");
    EXPECT_TRUE(Sees(Window));
    Give("passed up to 2-2");
    Tap(Window, "list_mission[2].btn_get");
    EXPECT_TRUE(Sees(PanelName::PVPPanel) && !Sees(Window));
    EXPECT_EQ(Windows().pvpChapter, 2);
}

TEST_F(PassTest, TheWayToAnOddJobChoosesItOnce) {
    constexpr PanelName Map = PanelName::NewChoosePanel;
    Give("passed up to 1-10");
    DailyTaskDatas day = *TaskMgr::Instance()->GetDailyTaskDatas();
    day.taskDataList[2].taskType = TaskType::CashLevel;
    TaskMgr::Instance()->Load(&day);
    Show(Window);
    Tap(Window, "btn_mission");
    TestNeed::Instance()->noGuid = true;
    Tap(Window, "list_mission[2].btn_get");
    EXPECT_TRUE(Sees(Map));
    EXPECT_EQ(Windows().curmissionEntity, Campaign::OddJobOf(1));
    Run(1);
    Press("Right"); // back to the story
    // The player's own choice is remembered after he has left the odd job. Going to the weapons
    // and back must keep it, so the shortcut may choose only when it is followed, not whenever the
    // map is shown.
    const MissionEntity* level = Windows().curmissionEntity;
    EXPECT_NE(level, Campaign::OddJobOf(1));
    Windows().GoTo(PanelName::WuqikuPanel);
    Windows().GoBack();
    EXPECT_EQ(Windows().curmissionEntity, level);
}

TEST_F(PassTest, CoinsAreSpentOnWeaponsForTheShopTakesNone) {
    DailyTaskDatas day = *TaskMgr::Instance()->GetDailyTaskDatas();
    day.taskDataList[2].taskType = TaskType::SpendCash;
    TaskMgr::Instance()->Load(&day);
    Show(Window);
    Tap(Window, "btn_mission");
    Tap(Window, "list_mission[2].btn_get");
    EXPECT_TRUE(Sees(PanelName::WuqikuPanel));
}

TEST_F(PassTest, NobodyIsAskedForNewMissionsWhenAllAreWon) {
    const auto asks = [](SelectTask list) {
        return std::ranges::count(PassTask::Of(list), TaskType::MainProgress, &PassTask::taskType);
    };
    RunFrames(2);
    EXPECT_EQ(asks(SelectTask::week), 1);
    Give("passed up to 10-30");
    EXPECT_EQ(asks(SelectTask::week), 0);
    // Nine deals in a row, since a single list without the task would prove little. Each still has
    // its six tasks, so something else has to take the empty place.
    for (int day = 0; day < 9; ++day) {
        TaskMgr::Instance()->InitDailyTasks();
        RunFrames(2);
        EXPECT_EQ(asks(SelectTask::Day), 0);
        EXPECT_EQ(PassTask::Of(SelectTask::Day).size(), 6u);
    }
}

TEST_F(PassTest, AWonLevelLeadsHereWhileATaskWaitsOnceTheMapHasToldOfIt) {
    constexpr PanelName Map = PanelName::NewChoosePanel;
    // Returns the panel that would follow a won level. It is read before the restart, which ends
    // the loading and lets the next call start from a fresh game.
    const auto leave = [&](const char* mission) {
        GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(mission));
        LeaveWonMission();
        const PanelName next = LoadingSceneManager::Instance()->panelName;
        Restart();
        return next;
    };
    Give("passed up to 1-10");
    // Counts these three tips as already shown, so that the next one to come up is the one about
    // the pass.
    for (const char* tip : {"tip005", "tip007", "tip008"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    EXPECT_EQ(leave("Main_01_08"), Map);
    Show(Map);
    AwaitWindow(PanelName::GameTipWindow);
    EXPECT_EQ(TextOf(PanelName::GameTipWindow, "card.box.title"), "The pass");
    Tap(PanelName::GameTipWindow, "card.btn_ok");
    AwaitWindow(Window);
    Restart(); // or nothing more would come before the next fight
    // The same level led to the map before the tip and leads to the pass after it, so the
    // difference comes from the tip alone.
    EXPECT_EQ(leave("Main_01_08"), Window);
    EXPECT_EQ(leave("Main_01_05"), Map) << "a wheel waits there";
    EXPECT_EQ(leave("Main_01_02"), Map);
}

} // namespace
