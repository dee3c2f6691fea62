/*
 * Plays the hub of side modes: which rows are open, how a mode is chosen, what a round or run
 * costs and which windows come in between. Some tests walk in from the start screen through
 * GoToHub, others show the hub directly. Tips are marked as shown beforehand where they would
 * otherwise take the taps, and left unmarked where the tip itself is expected. A run is followed
 * only until loading begins; GiveUpLoading then ends it so that the test can go on in the hub.
 */
#include "app/GameController.h"
#include "app/loading/LoadingController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/ui/Ui.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TargetManager.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/liveops/hub/ActivityPanel.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

class EventHubTest : public GameTest {
protected:
    static constexpr const char *Range = "list_mode[0]", *Rounds = "list_mode[0].lab_cost.title",
                                *Play = "btn_play";

    /// As a player who has played before.
    void GoToHub() {
        for (const char* tip : {"tip005", "tip007"})
            VariousTimesManager::Instance()->SetGameTipTimes(tip);
        WeaponManager::Instance()->PushWeapon = true;
        Tap(StartPanel, "btn_start");
        Tap(HomePanel, "btn_activity");
        AwaitWindow(ActivityPanel);
    }
    /// Ada tells of a mode that has just opened.
    void ReadTip() {
        Tap(GameTipWindow, "card.btn_ok");
        AwaitGone(GameTipWindow);
    }
    /// From the hub into a round, which is won, and back.
    void WinRound() {
        // The label has to be read before the tap, because the tap leaves the hub and the film
        // must be watched before the fight can begin.
        const bool forFilm = TextOf(ActivityPanel, Play) == "Watch a film";
        Tap(ActivityPanel, Play, 2);
        if (forFilm)
            WatchFilm();
        AwaitFight();
        // Ends the round without a shot: ten hits are entered by hand and the clock is set to
        // zero.
        TargetCtrl::Instance->validHitNum = 10;
        TargetCtrl::Instance->totalTime = 0;
        AwaitWindow(DBSuccessWindow);
        Tap(DBSuccessWindow, "btn_next", 2);
        // A weapon window can come in between on the way out. It takes the place of the way back,
        // so after closing it btn_next has to be tapped again.
        if (Sees(WeaponWindow)) {
            Tap(WeaponWindow, "btn_close");
            Tap(DBSuccessWindow, "btn_next", 2);
        }
        AwaitWindow(ActivityPanel);
        // The hub can already be there while loading still runs, and a caller that then checks
        // IsLoading would be misled.
        Wait("the menus", [] { return !LoadingSceneManager::IsLoading(); });
    }
    // Removes the controller that carries the loading, so the run never has to be played. The
    // ASSERT leaves only this helper when it fails: front() is then not reached, but the calling
    // test goes on.
    static void GiveUpLoading() {
        ASSERT_TRUE(LoadingSceneManager::IsLoading());
        World::Current().FindAll<LoadingController>(true).front()->Object().DestroyNow();
    }
    // The leading :: picks the window's class; the plain name is the enumerator that "using enum
    // PanelName" brings in.
    static ActivityType Chosen() { return WindowOf<::ActivityPanel>(ActivityPanel).SelectType(); }
};

TEST_F(EventHubTest, ADayHasAFreeRoundOneMoreAndOneForAFilm) {
    Give("passed up to 1-7");
    QVSDKManager::Instance()->targetFreeTime = 1;
    GoToHub();
    ReadTip();
    EXPECT_FALSE(Sees(ActivityPanel, Play)) << "nothing is chosen";
    Tap(ActivityPanel, Range);
    // The free round and the one more make 2. The round for a film is not in this sum: it shows as
    // 1 of its own once both are played, and 0 follows it.
    EXPECT_EQ(TextOf(ActivityPanel, Rounds), "2");
    WinRound();
    EXPECT_EQ(Chosen(), ActivityType::ShootRange);
    EXPECT_EQ(TextOf(ActivityPanel, Rounds), "1");

    Restart();
    GoToHub();
    QVSDKManager::Instance()->targetFreeTime = 0;
    Tap(ActivityPanel, Range);
    WinRound();
    EXPECT_EQ(TextOf(ActivityPanel, Rounds), "1");
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[0].lab_cost.text_desc"), "For a film");
    Tap(ActivityPanel, Play);
    WatchFilm();
    // The round is left unfinished on purpose. The film stays paid for, so WinRound below finds
    // another label on the button and watches none.
    Tap(RandomAttWindow, "btn_pause");
    Tap(PauseWindow, "btn_quit");
    AwaitWindow(ActivityPanel);
    EXPECT_NE(TextOf(ActivityPanel, Play), "Watch a film") << "he has seen it, and not played";
    WinRound();
    EXPECT_EQ(TextOf(ActivityPanel, Rounds), "0");
    Tap(ActivityPanel, Play);
    EXPECT_FALSE(LoadingSceneManager::IsLoading()) << "none is left";

    // A start on another date fills the count again, from 0 to 1.
    RestartAt("2026-05-14");
    GoToHub();
    EXPECT_EQ(TextOf(ActivityPanel, Rounds), "1");
}

TEST_F(EventHubTest, ClosedModesComeLastAndCannotBeBegun) {
    Give("passed up to 1-3");
    Show(ActivityPanel);
    ReadTip();
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[0].title"), "Shooting range");
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[1].text_tip"), "Opens after mission 1-14");
    // A tap on a closed row leaves the choice at Unknown, and without a choice there is no play
    // button. Its info button works all the same.
    Tap(ActivityPanel, "list_mode[4]");
    EXPECT_EQ(Chosen(), ActivityType::Unknown);
    EXPECT_FALSE(Sees(ActivityPanel, Play));
    Tap(ActivityPanel, "list_mode[1].btn_info");
    EXPECT_EQ(TextOf(ActivityInfoWindow, "text_title"), "Region run");
    Tap(ActivityInfoWindow, "btn_close");
    AwaitGone(ActivityInfoWindow);

    Windows().activityType = ActivityType::ShootRange; // as a task of the pass asks
    // Lies beneath the hub, so that Escape has a window to lead back to. The hub takes its choice
    // from activityType as it is shown.
    Show(NewChoosePanel);
    Show(ActivityPanel);
    EXPECT_EQ(Chosen(), ActivityType::ShootRange);
    EXPECT_TRUE(Sees(ActivityPanel, Play));
    Run(0.6);
    Press("Escape");
    AwaitWindow(NewChoosePanel);
}

TEST_F(EventHubTest, WhoHasReadWhatAModeIsHasNotChosenIt) {
    VariousTimesManager::Instance()->SetGameTipTimes("tip018");
    Show(ActivityPanel);
    // The info button lies inside the row, so its tap must not count as a tap on the row itself.
    // Once the row is chosen, Return begins the mode just as the play button does.
    Tap(ActivityPanel, "list_mode[0].btn_info");
    Run(0.6);
    Press("Escape");
    AwaitGone(ActivityInfoWindow);
    EXPECT_FALSE(Child<ui::Button>(ActivityPanel, Range).IsChosen());
    EXPECT_FALSE(Sees(ActivityPanel, Play));
    Tap(ActivityPanel, Range);
    EXPECT_TRUE(Child<ui::Button>(ActivityPanel, Range).IsChosen());
    Run(0.6);
    Press("Return");
    EXPECT_TRUE(LoadingSceneManager::IsLoading());
}

TEST_F(EventHubTest, NoArrowLeadsBeyondTheLastRegion) {
    Give("passed up to 1-14");
    // With the last region passed too, there is no further one to open, so just the arrow back
    // remains.
    for (int region = 1; region <= AgentMgr::Regions; ++region)
        AgentMgr::RegisterRegionPass(region);
    Show(ActivityPanel);
    EXPECT_TRUE(Sees(ActivityPanel, "list_mode[1].btn_chapter_last"));
    EXPECT_FALSE(Sees(ActivityPanel, "list_mode[1].btn_chapter_next"));
}

TEST_F(EventHubTest, WhoHoldsNoRifleIsToldBeforeARun) {
    for (const char* tip : {"tip018", "tip028", "tip029"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    Give("passed up to 1-14, holds weapon 202");
    Show(ActivityPanel);
    Tap(ActivityPanel, "list_mode[1]");
    Tap(ActivityPanel, Play);
    Tap(WeaponTipPanel, "btn_quit");
    EXPECT_FALSE(LoadingSceneManager::IsLoading());
    // The first answer turned back and began nothing. This one goes on without a rifle, so a
    // single run is counted.
    Tap(ActivityPanel, Play);
    Tap(WeaponTipPanel, "btn_strat");
    EXPECT_TRUE(LoadingSceneManager::IsLoading());
    EXPECT_EQ(AgentMgr::Instance()->agentFreeCount, 1);
}

TEST_F(EventHubTest, ADoubleClickBeginsOneRunAndTakesOneTicket) {
    // tip029 is left unmarked here, so the first tap on play brings the notice about gear instead
    // of a run.
    for (const char* tip : {"tip018", "tip028"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    Give("passed up to 1-14, owns weapon 101, 1 of Ticket");
    for (const int region : {1, 2})
        AgentMgr::RegisterRegionPass(region);
    AgentMgr& agent = *AgentMgr::Instance();
    // Stands for what an earlier run has brought. The hub lists it and empties the code, but pays
    // nothing: the tokens stay at 0.
    agent.rewardCode = "Item_Token_30";
    Show(ActivityPanel);
    EXPECT_FALSE(Sees(GameTipWindow)) << "what the run has opened is told after what it has brought";
    Tap(GetRewardWindow, "btn_close");
    EXPECT_TRUE(agent.rewardCode.empty());
    Tap(GameTipWindow, "card.btn_ok");
    EXPECT_EQ(Count(ItemType::Token), 0) << "only listed";

    Tap(ActivityPanel, "list_mode[1]");
    Tap(ActivityPanel, Play);
    Tap(GameTipWindow, "card.btn_ok"); // his gear comes first, once
    AwaitWindow(GuidPanel);
    GuidManager::Instance()->HideGuidPanel_New();
    const std::string highest = TextOf(ActivityPanel, "list_mode[1].lab_position.title");
    Tap(ActivityPanel, "list_mode[1].btn_chapter_next");
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[1].lab_position.title"), highest);
    // Regions 1 and 2 are passed, so 3 is the highest open one. The arrow forward did nothing
    // there, and one step back shows region 2, which becomes curRegion.
    Tap(ActivityPanel, "list_mode[1].btn_chapter_last");
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[1].lab_position.title"), agent.GetNormalElement(2)->title);
    Tap(ActivityPanel, Play, 2);
    Tap(ActivityWarningWindow, "btn_continue", 2); // for which his gear is too weak
    EXPECT_EQ(agent.agentFreeCount, 1);
    EXPECT_EQ(agent.curRegion, 2);
    GiveUpLoading();
    Windows().HidePanelNew(ActivityWarningWindow); // as the way into the run does

    agent.rewardCode = "Item_Token_30";
    Give("152 diamonds");
    Show(ActivityPanel);
    Tap(GetRewardWindow, "btn_close");
    Tap(NewWeaponShow, "btn_showweapon"); // after the day's first run he is offered a launcher
    AwaitWindow(WuqikuPanel);
    EXPECT_EQ(TextOf(WuqikuPanel, "btn_diamCost.price"), "152") << "the offer holds until midnight";
    Run(0.6);
    Press("Escape");
    AwaitWindow(ActivityPanel);
    EXPECT_FALSE(Sees(NewWeaponShow)) << "once a day is enough";
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[2].text_time"), "You have 1") << "and it costs one";
    // Changes the stock while the hub stands open, to see that the row follows it at once. The
    // ticket is taken away again so that exactly one is left for the double tap below.
    ItemManager::Instance()->AddItem(ItemType::Ticket, 1);
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[2].text_time"), "You have 2");
    ItemManager::Instance()->AddItem(ItemType::Ticket, -1);
    Tap(ActivityPanel, "list_mode[2]");
    // The first tap spends the last ticket. If the second counted as well, it would find none and
    // open the ticket window, which is why its absence is checked.
    Tap(ActivityPanel, Play, 2);
    EXPECT_EQ(Count(ItemType::Ticket), 0);
    EXPECT_FALSE(Sees(TicketWindow));
    GiveUpLoading();
    Show(ActivityPanel);
    Tap(ActivityPanel, Play);
    AwaitWindow(TicketWindow);
}

} // namespace
