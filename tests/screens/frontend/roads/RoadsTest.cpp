// The roads between fights, hub, map, wheel and pass, each walked in one go.
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/agent/AgentStart.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/pass/PassTask.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;
// Plays whole routes between hub, map, fights and the windows that come between them, and checks
// where the player ends up and what he has paid or won. ComeHome gives a save and leaves the start
// screen; Arrive waits for the end of loading and then demands that the other main screens are
// gone. WinFromTheMap plays a level up to the button after the victory and leaves whatever opens
// next to the test. Saves and switches are set before the step they are to affect.
constexpr PanelName Hub = HomePanel, Map = NewChoosePanel;

class RoadsTest : public GameTest {
protected:
    /// As somebody who has had all lessons, and the offer of the day.
    void ComeHome(const std::string& save) {
        // Weapon 101 is added here, so callers name only progress and stock.
        Give(save + ", holds weapon 101");
        // These hints are marked as shown before the start button is tapped, so that they don't
        // cover the screens which the test wants to tap.
        for (const char* tip : {"tip002", "tip003", "tip005", "tip007", "tip008", "tip040", "tip041"})
            VariousTimesManager::Instance()->SetGameTipTimes(tip);
        WeaponManager::Instance()->PushWeapon = true;
        TestNeed::Instance()->checkLevel = true;
        Tap(StartPanel, "btn_start");
        RunFrames(3);
    }
    /// Waits for this screen, and sees that no other lies below it.
    void Arrive(PanelName screen) {
        Wait(std::string(NameOf(screen)), [&] { return Sees(screen) && !LoadingSceneManager::IsLoading(); });
        // The extra second gives a window that opens late the time to appear, and a screen on its
        // way out the time to go.
        Run(1);
        // The list may hold the awaited screen itself: for Map, the check wants Map visible and
        // the other four hidden. Windows not listed, such as NewSpinPanel, may lie on top without
        // failing it.
        for (const PanelName other : {StartPanel, Hub, Map, ShengjiPanel, GamePassPanel})
            EXPECT_EQ(Sees(other), other == screen) << NameOf(other) << " with " << NameOf(screen);
        EXPECT_TRUE(Sees(ZhuangtaiWindow));
    }
    // Needs the map open with the wanted level already chosen, as it picks none itself; the id is
    // checked only once the fight runs.
    void WinFromTheMap(const std::string& level) {
        Tap(Map, "card.btn_start");
        AwaitFight();
        EXPECT_EQ(GameController::Instance()->CurMissionEntity()->id, level);
        Win();
        Tap(SuccessWindow, "btn_next");
    }
    void FollowHand(PanelName window, std::string_view button) {
        // The target is compared by address, so a hand on a button of the same name in another
        // window does not count.
        Wait("the hand on " + std::string(button),
             [&] { return Sees(window) && GuidManager::Instance()->Target() == &Child(window, button); });
        Tap(window, button);
    }
    void TakeRewards() { Tap(GetRewardWindow, "btn_close"); }
};

TEST_F(RoadsTest, AfterTheFifthLevelComesTheHandToTheMufflerAndTheWheelWaitsForTheNext) {
    Give("passed up to 1-4, holds weapon 101");
    // Only this hint is marked, unlike in ComeHome, because the lesson with the hand must still
    // come.
    VariousTimesManager::Instance()->SetGameTipTimes("tip005");
    Tap(StartPanel, "btn_start");
    Arrive(Hub);
    Press("Return");
    Arrive(Map);
    WinFromTheMap("Main_01_05");

    FollowHand(Map, "card.btn_upgrade");
    Tap(GameTipWindow, "card.btn_ok");
    FollowHand(ShengjiPanel, "btn_upgrade_diam");
    Tap(ShengjiPanel, "btn_return");
    Arrive(Map);
    // The wheel must not follow the lesson at once; it opens after the next victory, below.
    EXPECT_FALSE(GuidManager::Instance()->Target() || Sees(NewSpinPanel));

    WinFromTheMap("Main_01_06");
    Tap(NewSpinPanel, "btn_lowspin");
    TakeRewards();
    Tap(NewSpinPanel, "btn_return");
    Arrive(Map);
}

TEST_F(RoadsTest, ThePassThatFollowsAWinLeadsOnToTheMapAndLeavesTheWheelItsTurn) {
    ComeHome("passed up to 1-12, 5 energy");
    Tap(Hub, "extras.btn_pass");
    Arrive(GamePassPanel);
    // Opened from the hub, the pass closes to the hub; after the victory further down the same key
    // must lead to the map.
    Press("Escape");
    Arrive(Hub);
    Tap(Hub, "btn_campaign");
    WinFromTheMap("Main_01_13");
    Arrive(GamePassPanel);
    Press("Escape");
    Arrive(Map);
    WinFromTheMap("Main_01_14"); // he has seen what waits there
    Arrive(Map);

    Give("passed up to 1-16");
    // The map is shown anew after the save has changed, so that it offers level 17.
    Show(Map);
    WinFromTheMap("Main_01_17");
    Arrive(Map);
    // The wheel lies over the map, which is why Arrive passes both before and after it is closed.
    Tap(NewSpinPanel, "btn_return");
    Arrive(Map);
    EXPECT_FALSE(Sees(NewSpinPanel));
    EXPECT_EQ(Windows().curmissionEntity->id, "Main_01_18");
}

TEST_F(RoadsTest, AChapterLeadsToTheMapOfTheNextOneWhateverTaskWaits) {
    ComeHome("passed up to 1-29, 5 energy");
    Tap(Hub, "btn_campaign");
    WinFromTheMap("Main_01_30");
    Tap(ChapterOverPanel, "btn_next");
    // The start of the chapter has to be seen before the map, since waiting for the map alone
    // would not notice that it was left out.
    AwaitWindow(ChapterStartPanel);
    Arrive(Map);
    EXPECT_EQ(Windows().curmissionEntity->id, "Main_02_01");
    for (const char* told : {"A new chapter", "Your Plover"}) {
        AwaitWindow(GameTipWindow);
        EXPECT_EQ(TextOf(GameTipWindow, "card.box.title"), told);
        Tap(GameTipWindow, "card.btn_ok");
        // Lets the first window close, so that the next round does not take it for the second one.
        Run(1);
    }
}

TEST_F(RoadsTest, WhoClosedTheGameBeforeTheChaptersPostersSeesThemAfterTheNextVictoryOnce) {
    Give("passed up to 1-30, holds weapon 102");
    // The same level is won twice: the first victory must bring the posters although the save has
    // already passed it, the second must not.
    for (const bool isNew : {true, false}) {
        StartMission("Main_01_30");
        Win();
        Tap(SuccessWindow, "btn_next");
        // Waits for either outcome, so a wrong one fails at the check below instead of running out
        // of time here.
        Wait("the way on", [] { return Sees(ChapterOverPanel) || Sees(Map); });
        ASSERT_EQ(Sees(ChapterOverPanel), isNew);
        if (isNew)
            Tap(ChapterOverPanel, "btn_next");
        Wait("the map", [] { return Sees(Map) && !LoadingSceneManager::IsLoading(); });
    }
}

TEST_F(RoadsTest, WhatAFightHasCostIsNotLostWhenTheGameEndsWhileItLoads) {
    Give("passed up to 1-14, passed Racing_01_01, holds weapon 101, 5 energy, 1 of Ticket");
    for (const int region : {1, 2})
        AgentMgr::RegisterRegionPass(region);
    struct Case {
        PanelName window;
        const char* choice;
        const char* start;
        ItemType fee;
    };
    // The save holds one Ticket, yet two cases pay with it: the garage takes it from 1 to 0, the
    // restart brings it back to 1, and the third case can spend it again. An empty choice means
    // that nothing is tapped before the start.
    for (const auto& [window, choice, start, fee] :
         {Case{Map, "", "card.btn_start", ItemType::Power},
          Case{RacingGaragePanel, "", "btn_drive", ItemType::Ticket},
          Case{ActivityPanel, "list_mode[2]", "btn_play", ItemType::Ticket}}) {
        const int before = Count(fee);
        // Set in each round, because the round before ended with restarts.
        TestNeed::Instance()->noGuid = TestNeed::Instance()->checkLevel = true;
        Show(window);
        Run(1);
        if (*choice)
            Tap(window, choice);
        Tap(window, start);
        // The restart has to fall into the loading; once that is over, the fee counts as spent.
        Wait("the loading", [] { return LoadingSceneManager::IsLoading(); });
        EXPECT_EQ(Count(fee), before - 1) << start;
        // The second restart shows that the fee is given back once and not at every start.
        for (int times = 0; times < 2; ++times) {
            Restart();
            RunFrames(2);
            EXPECT_EQ(Count(fee), before) << start;
        }
    }
    AgentStart::Begin(AgentMgr::Mode::NORMAL, 1);
    EXPECT_EQ(AgentMgr::Instance()->agentFreeCount, 1);
    Restart();
    EXPECT_EQ(AgentMgr::Instance()->agentFreeCount, 0);
    AgentStart::Begin(AgentMgr::Mode::NORMAL, 1);
    // Here the loading is over before the restart, so the free run stays used and the count
    // remains 1, where the interrupted run above went back to 0.
    Wait("the run", [] { return !LoadingSceneManager::IsLoading(); });
    Restart();
    EXPECT_EQ(AgentMgr::Instance()->agentFreeCount, 1);
}

TEST_F(RoadsTest, WithoutEnergyALevelStartsOnceAfterThePurchaseOrTheFilm) {
    ComeHome("passed up to 1-3, 0 energy, 10 diamonds");
    Tap(Hub, "btn_campaign");
    Tap(Map, "card.btn_start", 2);
    Tap(PowerWindow, "lab_mid.btn_buy");
    Run(1);
    EXPECT_TRUE(Sees(PowerWindow)) << "too few diamonds";
    Press("Escape");
    AwaitGone(PowerWindow);
    Arrive(Map);

    Give("200 diamonds");
    Press("Return");
    Tap(PowerWindow, "lab_mid.btn_buy", 2);
    // Escape comes shortly after the purchase, while the level is on its way, and must not lead
    // back to the hub.
    Run(0.3);
    Press("Escape");
    EXPECT_FALSE(Sees(Hub)) << "the level is paid for";
    AwaitFight();
    // One purchase takes 60 of the 200 diamonds; a second one would leave 80.
    EXPECT_EQ(Count(ItemType::Diamond), 140);
    // The purchase brings 10 energy and the start takes 1.
    EXPECT_EQ(Count(ItemType::Power), 9);

    Give("0 energy");
    LoadingSceneManager::LoadUI(Map);
    Arrive(Map);
    Tap(Map, "card.btn_start");
    Tap(PowerWindow, "lab_ads.btn_buy");
    WatchFilm();
    AwaitFight();
    // The film brings just the one energy that the start uses up.
    EXPECT_EQ(Count(ItemType::Power), 0);
    EXPECT_FALSE(Sees(PowerWindow));
}

TEST_F(RoadsTest, TheShopKeepsTheKeysFromTheMapBelowIt) {
    ComeHome("passed up to 1-3, 5 energy");
    Tap(Hub, "btn_campaign");
    // Not the level that the map offers by itself, so a key that slips through the shop could show
    // as another id or as spent energy.
    Tap(Map, "level2.btn_level");
    Tap(ZhuangtaiWindow, "com_coins.btn_shop");
    Run(1);
    for (const char* key : {"Return", "Left", "Escape"})
        Press(key);
    AwaitGone(ShopPanel);
    Arrive(Map);
    EXPECT_EQ(Windows().curmissionEntity->id, "Main_01_02");
    EXPECT_EQ(Count(ItemType::Power), 5);
}

TEST_F(RoadsTest, CandyIsExchangedOnceAndThePassWaitsForTheNextFight) {
    // Has to be set before ComeHome, as the pass could open as soon as the hub is there.
    TestNeed::Instance()->CloseGamePassWindow = false;
    ComeHome("passed up to 1-8, 25 of Candy, 100 coins"); // the candy shop is still shut
    Tap(SugarSwitchWindow, "btn_claim", 2);
    Run(1);
    EXPECT_FALSE(Sees(GamePassPanel));
    TakeRewards();
    Arrive(Hub);
    Give("passed up to 1-14");
    // Raised by hand, this change of state takes the place of a real fight, after which the pass
    // may open.
    EngineNotifications::RaiseMissionStateChanged(MissionState::Briefing, MissionState::Sniping);
    Show(Hub);
    Arrive(GamePassPanel);
    EXPECT_EQ(Count(ItemType::Candy), 0);
    // The 25 Candy became 5 coins, added once to the 100.
    EXPECT_EQ(Count(ItemType::Coin), 105);
    Press("Escape");
    Arrive(Hub);
}

TEST_F(RoadsTest, AFilmThatFinishesATaskMarksThePassAtOnce) {
    PermitManager::Instance()->RewardCollect("0", PermitType::Normal);
    PermitManager::Instance()->RewardCollect("0", PermitType::Special);
    TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, 1);
    // Rewards are claimed beforehand, so that the badge is off at first and only the film can
    // light it.
    for (const SelectTask list : {SelectTask::Day, SelectTask::week})
        for (const PassTask& task : PassTask::Of(list))
            task.Claim();
    ComeHome("passed up to 1-10");
    EXPECT_FALSE(Sees(Hub, "extras.btn_pass.badge"));
    Tap(Hub, "balloon");
    WatchFilm();
    TakeRewards();
    Run(0.5);
    EXPECT_TRUE(Sees(Hub, "extras.btn_pass.badge"));
}

} // namespace
