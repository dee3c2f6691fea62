// Pause, restart and leave, pressed at any moment and faster than anybody should.
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/ui/Ui.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "main/Game.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

class WaysOutTest : public GameTest {
protected:
    // The mission is started in the constructor, so each test begins in a running fight, with
    // weapon 101 and the levels up to 1-8 passed.
    WaysOutTest() : GameTest({.save = "passed up to 1-8, holds weapon 101"}) {
        StartMission("Special_01_02"); // where a shot from the hip hits a wall
        RunFrames(1);
    }

    static int Energy() { return Count(ItemType::Power); }
    /// The next key may come in the very next frame.
    void Strike(const std::string& key) {
        GetGame().input.Press(key);
        RunFrames(1);
        GetGame().input.Release(key);
    }
    /// All at once, as if nothing stood above them.
    void Click(PanelName window, std::initializer_list<const char*> buttons) {
        // Goes straight to the buttons, with no check of what covers them and no frame in between.
        // It thus reaches buttons of a window that an earlier click has already begun to close.
        for (const char* button : buttons)
            Child<ui::Button>(window, button).Click();
    }
    void ExpectAFreshFight(const std::string& after) {
        AwaitFight();
        RunFrames(1); // the press that began it is none of the fight
        EXPECT_EQ(GetWorld().clock.scale, 1) << after;
        EXPECT_FALSE(Sees(PauseWindow) || Sees(FailedWindow) || Sees(SuccessWindow)) << after;
        EXPECT_TRUE(Person("First signaller").IsAlive()) << after;
        // A full magazine shows that nothing was carried over from the last fight and that the
        // press on "start" fired no shot.
        EXPECT_EQ(MissionCtrl::Weapon()->CurBulletNum(), MissionCtrl::Weapon()->CurClipSize()) << after;
    }
};

TEST_F(WaysOutTest, TheFirstButtonOfAPauseDecidesAtEveryMomentOfAFight) {
    // The moments share one session: each begins in the fresh fight that the round before it left
    // behind.
    const std::pair<const char*, std::function<void()>> moments[]{
        {"as it begins", [] {}},
        {"while the scope opens", [&] { Strike("MouseRight"); }},
        {"with the shot", [&] { Run(0.6), Strike("MouseLeft"); }},
        {"while reloading", [&] { Run(0.6), Strike("MouseLeft"), RunFrames(90), Strike("R"); }},
        {"when the target has just died",
         [&] {
             // Reports the death by hand, without a shot, so that Escape falls between the death
             // of the target and the end of the mission.
             MissionCtrl::Current()->RegisterBehaviorAbleDie(Person("First signaller"));
             EngineNotifications::RaiseBehaviorAbleDie(&Person("First signaller"), HitType::Bullet);
         }},
    };
    for (const auto& [moment, happens] : moments) {
        happens();
        Strike("Escape");
        ASSERT_EQ(MissionCtrl::Current()->CurMissionState(), MissionState::Paused) << moment;
        const int energy = Energy();
        // All in the same frame; the first button is to decide, so the second restart, "continue"
        // and "quit" must do nothing.
        Click(PauseWindow, {"btn_restart", "btn_restart", "btn_continue", "btn_quit"});
        RunFrames(1);
        Click(PauseWindow, {"btn_restart", "btn_quit", "btn_continue"});
        // Three clicks on restart may cost one energy: from 10 it goes to 9, not to 7.
        EXPECT_EQ(Energy(), energy - 1) << moment;
        ExpectAFreshFight(moment);
    }
}

TEST_F(WaysOutTest, EscapeStopsAndContinuesAsFastAsItIsPressed) {
    for (int i = 0; i < 40; ++i) {
        Strike("Escape");
        // The gap runs from 0 to 6 frames and begins again, so the presses fall into different
        // stages of the opening and closing window.
        RunFrames(i % 7);
    }
    // Whether the last press stopped or continued the fight is left open; the test takes either
    // and goes on from a running fight.
    if (MissionCtrl::Current()->CurMissionState() == MissionState::Paused) {
        EXPECT_EQ(GetWorld().clock.scale, 0);
        Tap(PauseWindow, "btn_continue");
    }
    RunFrames(30);
    EXPECT_TRUE(MissionCtrl::IsSniping());
    EXPECT_EQ(GetWorld().clock.scale, 1);
    EXPECT_FALSE(Sees(PauseWindow));
    Strike("Escape");
    // Here "quit" comes first, so it must win over the restart.
    Click(PauseWindow, {"btn_quit", "btn_restart"});
    AwaitWindow(NewChoosePanel);
    // The pause had set the clock to 0; left like that, the menus would stand still.
    EXPECT_EQ(GetWorld().clock.scale, 1);
}

TEST_F(WaysOutTest, BeforeTheFightEscapeOffersTheWayBackAndStartsNothing) {
    struct Way {
        const char* mission;
        PanelName before, pause, menu;
    };
    // Each kind of mission has its own windows: the race pauses in a window of its own, and the
    // target mission waits in RandomAttWindow instead of a briefing.
    for (const auto& [mission, before, pause, menu] :
         {Way{"Photo_01_01", MissionBiefingPanel, PauseWindow, ChoosePanel},
          {"Racing_01_03", MissionBiefingPanel, RacingPauseWindow, ActivityPanel},
          {"Target_01_01", RandomAttWindow, PauseWindow, ActivityPanel}}) {
        LoadMission(mission);
        AwaitWindow(before);
        Run(1);
        Press("Escape");
        EXPECT_TRUE(Sees(pause)) << mission;
        // The button is looked for only where PauseWindow is the one shown. Before the fight there
        // is nothing to restart, so it must be hidden.
        EXPECT_FALSE(Sees(PauseWindow) && Sees(PauseWindow, "btn_restart")) << mission;
        Run(0.6);
        Press("Escape");
        AwaitGone(pause);
        Run(4); // for a race nobody counts down yet
        EXPECT_TRUE(Sees(before)) << mission;
        // Opening and closing the pause must bring the mission back to its briefing, not into the
        // fight.
        EXPECT_EQ(MissionCtrl::Current()->CurMissionState(), MissionState::Briefing) << mission;
        Press("Escape");
        Tap(pause, "btn_quit");
        AwaitWindow(menu);
    }
}

TEST_F(WaysOutTest, WhoLeavesABriefingHasPaidNothing) {
    Strike("Escape");
    Tap(PauseWindow, "btn_quit");
    AwaitWindow(NewChoosePanel);
    Give("holds weapon 101, perfected weapon 101, 5 energy");
    Tap(NewChoosePanel, "card.btn_start");
    AwaitWindow(MissionBiefingPanel);
    // The energy is taken as soon as the mission is entered, 5 to 4, and given back when the
    // briefing is left, 4 to 5.
    EXPECT_EQ(Energy(), 4);
    Run(1);
    Press("Escape");
    Tap(PauseWindow, "btn_quit");
    AwaitWindow(NewChoosePanel);
    EXPECT_EQ(Energy(), 5);

    Tap(NewChoosePanel, "card.btn_start");
    AwaitWindow(MissionBiefingPanel);
    Tap(MissionBiefingPanel, "btn_start");
    AwaitFight();
    RunFrames(1);
    Strike("Escape");
    Tap(PauseWindow, "btn_restart");
    AwaitWindow(MissionBiefingPanel);
    Run(1);
    EXPECT_EQ(Child<ui::Object>(MissionBiefingPanel, "btn_pause").Alpha(), 1)
        << "it leaves with the briefing";
    // Two payments are out by now: one for the fight that was begun and one for its restart, 5 to
    // 3. Leaving the new briefing returns only the second.
    EXPECT_EQ(Energy(), 3);
    Press("Escape");
    Tap(PauseWindow, "btn_quit");
    AwaitWindow(NewChoosePanel);
    EXPECT_EQ(Energy(), 4) << "the fight that was fought is paid";
}

TEST_F(WaysOutTest, WithoutEnergyAFilmOrDiamondsLeadBackIntoTheFight) {
    // One diamond below the price, which is 60 as the end of the test shows: 120 become 60.
    Give("0 energy, 59 diamonds");
    Strike("Escape");
    // Pressed twice here, as at the other taps with a 2, to show that a double press does not act
    // twice.
    Tap(PauseWindow, "btn_restart", 2);
    Tap(PowerWindow, "lab_mid.btn_buy");
    Press("Return");
    EXPECT_EQ(Count(ItemType::Diamond), 59) << "one too few";
    Press("Escape");
    AwaitGone(PowerWindow);
    EXPECT_EQ(GetWorld().clock.scale, 0) << "it has closed in the pause, and the pause has stayed";

    Tap(PauseWindow, "btn_restart");
    Tap(PowerWindow, "lab_ads.btn_buy", 2);
    WatchFilm();
    ExpectAFreshFight("the film");
    // The film brings just the one energy that the restart takes.
    EXPECT_EQ(Energy(), 0);
    // The action that waited for the energy must be gone too, or a later purchase could start the
    // fight once more.
    EXPECT_FALSE(Sees(PowerWindow) || Windows().buyPowerAction);

    Give("120 diamonds");
    Lose(MissionFailType::TargetArrived);
    Tap(FailedWindow, "btn_restart");
    Tap(PowerWindow, "lab_mid.btn_buy", 2);
    ExpectAFreshFight("the diamonds");
    EXPECT_EQ(Count(ItemType::Diamond), 60);
    // The purchase brought 10, and the new fight took one of them. Two purchases would also have
    // shown in the diamonds.
    EXPECT_EQ(Energy(), 9);
}

TEST_F(WaysOutTest, NextIsPressedOnceForEachVictory) {
    Begin({.save = "passed up to 1-1"});
    StartGame();
    Win();
    AwaitWindow(SuccessWindow);
    // Begins to listen only after the victory, so the loading of the first fight is not in it.
    LogWatch log;
    Click(SuccessWindow, {"btn_next", "btn_next"});
    RunFrames(1);
    Click(SuccessWindow, {"btn_next"});
    AwaitFight();
    // Level 1-2 was won, so three presses must lead to 1-3 and no further.
    EXPECT_EQ(MainController::Instance->GetMissionID(), "Main_01_03");
    EXPECT_FALSE(log.Has("a scene is being loaded already"));
}

TEST_F(WaysOutTest, AMissionWithoutALevelLeadsBackToTheMap) {
    const LogWatch log;
    auto& read = GetWorld().templates.readFile;
    // The old reader is copied into the new one before it is replaced; calling `read` itself from
    // inside would never end. For this one level it answers as if there were no file.
    read = [packed = read](const std::string& file) {
        return file.ends_with("/Main_01_04.json") ? std::nullopt : packed(file);
    };
    LoadMission("Main_01_04");
    AwaitWindow(NewChoosePanel);
    EXPECT_TRUE(log.Has("MissionPrefab null!"));
}

TEST_F(WaysOutTest, TwoPressesOfStartInOneFrameChooseOneMission) {
    Restart();
    // Made after Restart, so that only the loading caused by the two presses is heard.
    const LogWatch log;
    Tap(StartPanel, "btn_start", 2);
    EXPECT_FALSE(log.Has("a scene is being loaded already"));
}

} // namespace
