// Every mode goes through the four windows around its fight, with a controller that knows nothing of the
// story.
#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/loading/LoadingController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "rules/arsenal/WeaponManager.h"
#include "screens/fight/hud/FightKeys.h"
#include "support/StageTest.h"

namespace modes_test {

using enum PanelName;
using Mode = MissionType;

// A controller with fixed answers stands in for each mode's own, so that the briefing, pause,
// failure and success windows can be tested on what the mode and the MissionCtrl interface tell
// them. Enter builds a fresh mission in a given state, a window is shown over it, and WayOf
// presses a button and reads where the loading would go. Energy, coins and the number of
// registered wins show what each step cost or paid. The last test adds the keys of a fight to a
// window that has none of its own.
class BareCtrl : public MissionCtrl {
public:
    std::string id = "Bare_01_01";
    // Lets a test change the settlement after its base is set. By default it leaves everything as
    // it is.
    std::function<void(Settlement&)> addLines = [](Settlement&) {};
    // RegisterWin is const in the interface, so the counter has to be mutable.
    mutable int wins = 0;

    std::string GetMissionID() const override { return id; }
    // These are keys of texts. The windows show them translated, as "Yes" for the title and "No"
    // for the description.
    Info GetInfo() const override { return {"popup_yes", "popup_no"}; }
    std::string ExplainLoss() override { return "Time ran out."; }
    void SetBaseReward(Settlement& settlement) const override {
        settlement.currency = ItemType::Coin;
        settlement.base = 100;
    }
    void AddRewardLines(Settlement& settlement) const override { addLines(settlement); }
    void RegisterWin() const override { ++wins; }
};

class ModesTest : public StageTest {
protected:
    // The old windows and the old mission go first, so that nothing of the last mode is left to
    // answer. Energy is set back to 5 each time, which lets the tests read a price from what
    // remains. The state comes last, when the mode and the new controller are in place.
    void Enter(Mode mode, MissionState state) {
        Windows().HideAllGameIn();
        if (mission)
            mission->Object().DestroyNow();
        Give("5 energy");
        times.canUseFreeGPS = false;
        mission = &world.Create("Level").Add<BareCtrl>();
        LoadingSceneManager::Instance()->loadType = LoadType::Scene;
        GameController::Instance()->missionType = mode;
        mission->SetCurMissionState(state);
    }
    /// Where this press leads: "anew", a window of the menus, or "nowhere". The way is not gone.
    std::string WayOf(PanelName window, const char* button) {
        Show(window);
        Tap(window, button, 2);
        // A press that starts no loading stayed within the window or did nothing at all.
        if (!LoadingSceneManager::IsLoading())
            return "nowhere";
        // Leaving must end the mission first, or it could still go on while the next scene loads.
        EXPECT_TRUE(!mission || mission->CurMissionState() == MissionState::None);
        // Stops the loading before the scene changes. The target can then be read, and the same
        // window can be asked for another button.
        world.FindAll<LoadingController>(true).front()->Object().DestroyNow();
        const LoadingSceneManager& loading = *LoadingSceneManager::Instance();
        return loading.loadType == LoadType::Scene ? "anew" : std::string(NameOf(loading.panelName));
    }
    bool Fights() const { return mission->CurMissionState() == MissionState::Sniping; }

    // The mission can be destroyed by Enter or by a press, so it is held by a reference that can
    // be tested for that.
    Ref<BareCtrl> mission;
    VariousTimesManager& times = *VariousTimesManager::Instance();
};

TEST_F(ModesTest, TheBriefingTellsWhatTheModeSaysAndBeginsItsFight) {
    // Without this progress the briefing of a story level would be skipped before it could be
    // read.
    Give("passed up to 1-6");
    for (const auto& [mode, hasHint] : {std::pair{Mode::Main, true},
                                        {Mode::Special, false},
                                        {Mode::Photo, false},
                                        {Mode::Tower, false},
                                        {Mode::Racing, false},
                                        {Mode::Gamble, true}}) {
        SCOPED_TRACE(NameOf(mode));
        Enter(mode, MissionState::Briefing);
        Show(MissionBiefingPanel);
        EXPECT_EQ(TextOf(MissionBiefingPanel, "text_desc"), "No");
        EXPECT_FALSE(Sees(MissionBiefingPanel, "lab_com"));
        EXPECT_EQ(Sees(MissionBiefingPanel, "btn_gps"), hasHint);
        Tap(MissionBiefingPanel, "btn_start");
        Run(0.3);
        EXPECT_TRUE(Fights());
    }
}

TEST_F(ModesTest, OnlyALevelSkipsTheBriefingOfANewPlayer) {
    // Nobody presses anything here and the player has passed nothing. The story level begins by
    // itself within the second, while the race waits for the button.
    for (const Mode mode : {Mode::Main, Mode::Racing}) {
        Enter(mode, MissionState::Briefing);
        Show(MissionBiefingPanel);
        Run(1);
        EXPECT_EQ(Fights(), mode == Mode::Main);
    }
}

TEST_F(ModesTest, AHintAfterALossIsCounted) {
    Give("passed up to 1-6");
    // Enough progress is not sufficient: without a loss before it, no free hint is offered.
    EXPECT_FALSE(times.CheckShowFailFreeGpsTip("Main_01_08", true));
    for (int hints = 1; hints <= 2; ++hints) {
        Enter(Mode::Main, MissionState::Briefing);
        // Enter has just made a new controller, so the id has to be set again on every pass.
        mission->id = "Main_01_08";
        times.canUseFreeGPS = true;
        EXPECT_TRUE(times.CheckShowFailFreeGpsTip(mission->id, true));
        EXPECT_FALSE(times.CheckShowFailFreeGpsTip(mission->id, false));
        Show(MissionBiefingPanel);
        Tap(MissionBiefingPanel, "btn_gps", 2);
        WatchFilm();
        // The film gives the hint and uses up the permission that the loss had brought, so one
        // loss cannot pay for two hints.
        EXPECT_TRUE(mission->GpsEquiped && !times.canUseFreeGPS);
        EXPECT_EQ(times.GetLevelFreeGPSCpuntByMissionId(mission->id), hints);
    }
    // The permission is there again, but two hints have been counted for this mission, and that is
    // the limit.
    times.canUseFreeGPS = true;
    EXPECT_FALSE(times.CheckShowFailFreeGpsTip(mission->id, true)) << "twice in all";
}

TEST_F(ModesTest, TheStartEndsTheTrialOfAWeapon) {
    Give("passed up to 1-4");
    GameManager& game = *GameManager::Instance();
    WeaponManager& weapons = *WeaponManager::Instance();
    const std::string own = weapons.GetCurWeaponID();
    // The entrance that costs nothing comes first, so 3 trials are still left after it. The second
    // one takes that to 2. In the other order, neither number would hold.
    for (const auto entrance : {WeaponTrailEntrance::BiefingPopWindow, WeaponTrailEntrance::Nomal}) {
        Enter(Mode::Main, MissionState::Briefing);
        // The player's own weapon has to be noted before the trial one is selected, because it is
        // what the start puts back.
        game.BeforeTrailEquipWeaponId.Set(own);
        weapons.SelectWeapon("104");
        game.isOnTrail = true;
        game.trailEntrance = entrance;
        Show(MissionBiefingPanel);
        Tap(MissionBiefingPanel, "btn_start", 2);
        Run(0.3);
        const bool counts = entrance == WeaponTrailEntrance::Nomal;
        EXPECT_FALSE(game.isOnTrail);
        EXPECT_EQ(game.WeaponTrialTimes.Get(), counts ? 2 : 3);
        EXPECT_EQ(weapons.GetCurWeaponID(), counts ? own : "104");
    }
}

TEST_F(ModesTest, ThePauseRestartsAndQuitsAsTheModeSays) {
    // The price is what a restart takes from the 5 energy, and is 0 where it is free or not
    // possible. The last field has a default for the modes that go back to the campaign's map.
    struct Case {
        Mode mode;
        bool canRestart;
        int price;
        std::string quit = "NewChoosePanel";
    };
    for (const Case& each : {Case{Mode::Main, true, 1},
                             {Mode::Special, true, 1},
                             {Mode::Pvp, false, 0},
                             {Mode::Target, true, 0, "ActivityPanel"},
                             {Mode::Agent, true, 0, "ActivityPanel"},
                             {Mode::Photo, true, 0, "ChoosePanel"},
                             {Mode::Tower, true, 0, "ChoosePanel"},
                             {Mode::Racing, true, 0},
                             {Mode::Gamble, false, 0}}) {
        SCOPED_TRACE(NameOf(each.mode));
        Enter(each.mode, MissionState::Paused);
        // This window is opened only to see whether it goes: a restart closes it, and where none
        // is possible it stays.
        Show(KillNodePanel);
        Show(PauseWindow);
        EXPECT_EQ(Sees(PauseWindow, "btn_restart"), each.canRestart);
        if (each.canRestart) {
            EXPECT_EQ(WayOf(PauseWindow, "btn_restart"), "anew");
        }
        // The restart has already been pressed where there is one, so 5 becomes 4 in the modes
        // with a price. Quitting later costs nothing more.
        EXPECT_EQ(Count(ItemType::Power), 5 - each.price);
        EXPECT_EQ(Sees(PauseWindow, "btn_restart.price"), each.price > 0);
        EXPECT_EQ(Sees(KillNodePanel), !each.canRestart);
        EXPECT_EQ(TextOf(PauseWindow, "com_info.text_title"), "Yes");
        EXPECT_FALSE(times.canUseFreeGPS) << "nothing was lost";
        // The second press works because WayOf stopped the first loading and left the pause window
        // open.
        EXPECT_EQ(WayOf(PauseWindow, "btn_quit"), each.quit);
    }
}

TEST_F(ModesTest, AfterALossHePaysNoMoreThanToBegin) {
    for (const Mode mode : {Mode::Main, Mode::Special, Mode::Photo, Mode::Tower, Mode::Racing}) {
        SCOPED_TRACE(NameOf(mode));
        Enter(mode, MissionState::Fail);
        Show(FailedWindow);
        Run(0.7);
        // This player has hardly begun, so in these two modes the hand points at another try and
        // the way out is hidden.
        const bool isGuided = mode == Mode::Main || mode == Mode::Special;
        EXPECT_EQ(TextOf(FailedWindow, "text_failure"), "Time ran out.");
        EXPECT_EQ(Sees(FailedWindow, "btn_quit"), !isGuided);
        EXPECT_EQ(Sees(FailedWindow, "Guide_Hand"), isGuided);
        EXPECT_EQ(WayOf(FailedWindow, "btn_restart"), "anew");
        // Photo jobs and candy defence cost nothing, so all 5 remain. A race costs one after a
        // loss, although a restart from its pause is free.
        EXPECT_EQ(Count(ItemType::Power), mode == Mode::Photo || mode == Mode::Tower ? 5 : 4);
        // It is the loss that allows a free hint at the next briefing.
        EXPECT_TRUE(times.canUseFreeGPS);
        if (!isGuided) {
            EXPECT_EQ(WayOf(FailedWindow, "btn_quit"),
                      mode == Mode::Racing ? "NewChoosePanel" : "ChoosePanel");
        }
    }
}

TEST_F(ModesTest, AVictoryIsPaidOnceAndLeadsOn) {
    Give("passed up to 1-1");
    for (const auto& [mode, way] : {std::pair{Mode::Main, "anew"},
                                    {Mode::Special, "NewChoosePanel"},
                                    {Mode::Photo, "ChoosePanel"},
                                    {Mode::Tower, "ChoosePanel"},
                                    {Mode::Racing, "NewChoosePanel"}}) {
        SCOPED_TRACE(NameOf(mode));
        MissionEntity row; // races and candy defence find that of an earlier level, which would lead to 1-2
        row.id = mode == Mode::Special ? "Special_01_01" : mode == Mode::Photo ? "Photo_01_01" : "Main_01_01";
        // The row lives for one pass only, so the pointer is moved to a row of the table before
        // the pass ends.
        GameController::Instance()->SetCurMissionEntity(&row);
        Enter(mode, MissionState::Pass);
        // Counted before the window is shown, since showing it is what pays.
        const int before = Count(ItemType::Coin);
        Show(SuccessWindow);
        Run(1.5);
        const bool seesBonus = mode == Mode::Main || mode == Mode::Special; // before 1-3
        EXPECT_EQ(Child<ui::List>(SuccessWindow, "list_otherGet").Count(), seesBonus ? 1 : 0);
        // The controller's base of 100 and a bonus of half as much. The bonus is paid in every
        // mode, even where the list shows no line for it.
        EXPECT_EQ(TextOf(SuccessWindow, "text_get"), "+150");
        EXPECT_EQ(Count(ItemType::Coin), before + 150);
        // The win must be registered once, just as the money is paid once, while the window plays
        // its animation.
        EXPECT_EQ(mission->wins, 1);
        EXPECT_EQ(WayOf(SuccessWindow, "btn_next"), way);
        GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(1, 1));
    }
}

TEST_F(ModesTest, AModeCanPayByItselfAndWithoutABonus) {
    Give("passed up to 1-3, 0 coins");
    Enter(Mode::Tower, MissionState::Pass);
    // Here the mode takes the payment on itself and removes the bonus. The window still announces
    // the base of 100, but puts nothing into the purse.
    mission->addLines = [](Settlement& reward) {
        reward.isBasePaid = false;
        reward.lines.clear();
    };
    Show(SuccessWindow);
    Run(1.5);
    EXPECT_EQ(Child<ui::List>(SuccessWindow, "list_otherGet").Count(), 0);
    EXPECT_EQ(TextOf(SuccessWindow, "text_get"), "+100");
    EXPECT_EQ(Count(ItemType::Coin), 0);
}

TEST_F(ModesTest, AnyWindowCanHaveTheKeysOfAFightAndLeavesThemToOneAbove) {
    for (const Mode mode : {Mode::Racing, Mode::Pvp}) {
        SCOPED_TRACE(NameOf(mode));
        Enter(mode, MissionState::Sniping);
        // Any window will do as a host: the keys come from the component that is added to it and
        // not from the window's own code.
        FairyUIBase& window = *Windows().ShowPanelNew(KillNodePanel);
        int shots = 0;
        auto& trigger = window.mainUI->Add<ui::Button>();
        trigger.clicked.Set([&] { ++shots; });
        window.Object().Add<FightKeys>().Bind("fire", &trigger);
        // A tip that asks nothing must not take the keys away, so the Space that follows still
        // fires.
        Windows().ShowTipWindow("popup_yes"); // asks nothing
        Run(0.6);                             // the trigger has rested
        Press("Space");
        EXPECT_TRUE(input.HoldsMouse());

        // This window stands above the one with the keys. Space no longer fires, so the count
        // stays at 1, and the mouse is released for its buttons.
        Show(GradeWindow);
        Run(0.6);
        Press("Space");
        EXPECT_FALSE(input.HoldsMouse());
        EXPECT_EQ(shots, 1);
        // The first Escape only closes the upper window. If it also reached the fight below, the
        // race would be paused by the same press.
        Press("Escape");
        EXPECT_FALSE(Sees(GradeWindow));
        EXPECT_TRUE(Fights() && input.HoldsMouse()) << "that Escape was the window's";

        Press("Escape");
        EXPECT_EQ(Fights(), mode == Mode::Pvp) << "a match cannot be paused";
        // The race was paused by the Escape, so it is set going again before the next case. An
        // interruption of the whole game then pauses it too and leaves it paused afterwards, while
        // the match goes on.
        mission->SetCurMissionState(MissionState::Sniping);
        world.Pause(true);
        world.Pause(false);
        EXPECT_EQ(Fights(), mode == Mode::Pvp);
    }
}

} // namespace modes_test
