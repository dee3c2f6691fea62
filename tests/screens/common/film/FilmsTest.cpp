// Films, as a player meets them around a mission.
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/input/Input.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/HostService.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/services/QVSDKManager.h"
#include "screens/common/film/NewsreelScreen.h"
#include "support/GameTest.h"

#include <set>

namespace {

// Two windows share one constant expression here, each with a shorter name for the tests below.
constexpr PanelName Success = PanelName::SuccessWindow, Briefing = PanelName::MissionBiefingPanel;

class FilmsTest : public GameTest {
protected:
    static const Newsreel& Reel() { return NewsreelScreen::Instance()->Shown(); }
    // Looks a task up in this week's list and returns how often it has been counted. The type must
    // be among the week's tasks, since the iterator that find returns is dereferenced as it comes.
    static int InTheWeek(TaskType type) {
        const auto& tasks = WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList;
        return std::ranges::find(tasks, type, &WeekTaskData::taskType)->times;
    }

    // Held as a member, so it is there before the body of a test begins, and each test has its
    // own.
    const LogWatch log;
};

TEST_F(FilmsTest, OneThatIsWatchedDoublesTheRewardAndOneThatIsClosedDoesNot) {
    Give("passed up to 1-3, 0 coins");
    StartMission("Main_01_04");
    Win();
    AwaitWindow(Success);
    const int paid = Count(ItemType::Coin);
    // With nothing paid, the check for twice the amount further down would hold for 0 as well, so
    // the test stops here.
    ASSERT_GT(paid, 0);

    Tap(Success, "btn_ad");
    RunFrames();
    // While the film runs, the button below it takes no tap. Enter must not reach it either; it is
    // Escape that ends the film, and the purse stays as it was.
    EXPECT_FALSE(CanTap(Success, "btn_next"));
    Press("Return");
    Press("Escape");
    RunFrames();
    EXPECT_FALSE(Reel().self);
    EXPECT_EQ(Count(ItemType::Coin), paid);

    // Two taps may lead to one film and one doubling: a second payment would leave more than twice
    // the first amount.
    Tap(Success, "btn_ad", 2);
    WatchFilm();
    Run(3);
    EXPECT_FALSE(Reel().self);
    EXPECT_EQ(Count(ItemType::Coin), 2 * paid);
    EXPECT_EQ(TextOf(Success, "text_get"), "+" + std::to_string(2 * paid));
    EXPECT_FALSE(CanTap(Success, "btn_ad"));
    // Two films were begun and one was watched to its end, so a count of 1 shows that the closed
    // one was left out.
    EXPECT_EQ(TaskMgr::Instance()->GetDailyTaskDatas()->taskDataList[1].times, 1);
    EXPECT_TRUE(log.Has(R"(click {"page":"7","butid":"6"})"));

    // Looked up before and after the tap, which ties the interstitial to leaving the window and
    // not to winning.
    EXPECT_FALSE(log.Has("interstitial"));
    Tap(Success, "btn_next");
    EXPECT_TRUE(log.Has(R"(interstitial {"placement":"104"})"));
}

TEST_F(FilmsTest, OneBuysTheHint) {
    Give("passed up to 1-7");
    LoadMission("Main_01_08");
    Tap(Briefing, "btn_gps");
    RunFrames();
    // Closed by its own button this time, not by Escape; the hint must not be granted for it.
    TapAt(*Reel().btn_close);
    EXPECT_FALSE(MissionCtrl::Current()->GpsEquiped);

    Tap(Briefing, "btn_gps");
    WatchFilm();
    // Nobody taps btn_start here: the watched film leads from the briefing into the fight by
    // itself.
    Wait("the fight", MissionCtrl::IsSniping, 2);
    EXPECT_TRUE(MissionCtrl::Current()->GpsEquiped);
    EXPECT_TRUE(log.Has(R"(zLevelStart {"param":"lv_108")"));

    MissionCtrl::Pause();
    Tap(PanelName::PauseWindow, "btn_restart", 2);
    Wait("the briefing", [] { return Sees(Briefing) && !LoadingSceneManager::IsLoading(); });
    EXPECT_TRUE(MissionCtrl::Current()->GpsEquiped) << "it is paid";
    EXPECT_FALSE(Sees(Briefing, "btn_gps"));
    Tap(Briefing, "btn_ontrial");
    AwaitWindow(PanelName::WuqikuPanel);
    Wait("the weapons", [] { return !LoadingSceneManager::IsLoading(); });
    Windows().GoBack();
    Wait("the briefing", [] { return Sees(Briefing) && !LoadingSceneManager::IsLoading(); });
    EXPECT_TRUE(MissionCtrl::Current()->GpsEquiped) << "the mission has only waited";
    Tap(Briefing, "btn_start");
    Wait("the fight", MissionCtrl::IsSniping, 2);
    Lose(MissionFailType::MissionTimeout);
    Tap(PanelName::FailedWindow, "btn_restart");
    Wait("the briefing", [] { return Sees(Briefing) && !LoadingSceneManager::IsLoading(); });
    EXPECT_TRUE(MissionCtrl::Current()->GpsEquiped) << "it has helped nobody yet";
    // Leaving for the home panel ends the claim. Restarts and the visit to the weapons above have
    // kept the hint, but a mission loaded anew from outside begins without it.
    LoadingSceneManager::LoadUI(PanelName::HomePanel);
    AwaitWindow(PanelName::HomePanel);
    LoadMission("Main_01_08");
    EXPECT_FALSE(MissionCtrl::Current()->GpsEquiped);
}

TEST_F(FilmsTest, AboveAFightOneTakesMouseAndKeys) {
    Give("passed up to 1-1");
    StartMission("Main_01_02");
    QVSDKManager::Instance()->ShowAdAndVideo(-1);
    RunFrames(2);
    EXPECT_FALSE(input::Input::Current().HoldsMouse());
    Minimise({});
    Press("Escape");
    RunFrames();
    EXPECT_FALSE(Reel().self);
    // One Escape closes the film and does no more: the fight is still on, and it has taken the
    // mouse back.
    EXPECT_TRUE(MissionCtrl::IsSniping() && input::Input::Current().HoldsMouse());
}

TEST_F(FilmsTest, TheReelsTakeTurnsAlsoAcrossRestarts) {
    std::set<int> pages;
    for (int film = 0; film < 6; ++film) {
        // If the turn were forgotten at the restart, films 3 to 5 would repeat the pages of films
        // 0 to 2, and the set would hold 3 pages instead of 6.
        if (film == 3)
            Restart();
        QVSDKManager::Instance()->ShowAdAndVideo(-1);
        RunFrames();
        pages.insert(Reel().reel->Page());
        WatchFilm();
    }
    EXPECT_EQ(pages.size(), 6u);
}

TEST_F(FilmsTest, WhatIsPlayedShowsInTheTasksWonOrLost) {
    Give("passed up to 1-1");
    StartMission("Main_01_02");
    Lose(MissionFailType::MissionTimeout);
    Tap(PanelName::FailedWindow, "btn_restart");
    AwaitFight();
    Shoot("Pim Sorrel");
    AwaitWindow(Success);
    EXPECT_FALSE(Sees(Success, "btn_ad")) << "a beginner is offered no film";
    // Both attempts count for this task, the lost and the won one, while the two tasks after it
    // get their 1 from the win.
    EXPECT_EQ(InTheWeek(TaskType::MainLine), 2);
    EXPECT_EQ(InTheWeek(TaskType::MainProgress), 1);
    EXPECT_EQ(InTheWeek(TaskType::Kills), 1);
    // Where the shot struck is not fixed by the test, so the week is compared with the mission's
    // own count and not with a number.
    EXPECT_EQ(InTheWeek(TaskType::Headshots), MissionCtrl::Current()->HeadKillNum);
    EXPECT_TRUE(log.Has("zLevelFail") && log.Has("zLevelSuccess"));
}

} // namespace
