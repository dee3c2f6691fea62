// The pointing hand and the tips.
#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "screens/frontend/guide/GameTipPlusWindow.h"
#include "screens/frontend/guide/GameTipWindow.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/GameTest.h"

namespace {

constexpr PanelName Hand = PanelName::GuidPanel, Tip = PanelName::GameTipWindow;
constexpr PanelName Settings = PanelName::SetWindow, Briefing = PanelName::MissionBiefingPanel;

class GuideTest : public GameTest {
protected:
    static GuidManager& Guide() { return *GuidManager::Instance(); }
    // The absence of a tip is a text of its own, so tests can expect "no tip" in the same way as a
    // title.
    static std::string TipTitle() { return Sees(Tip) ? TextOf(Tip, "card.box.title") : "no tip"; }
    // Gives an action that appends its sign to the string `done`. That string thus records which
    // callbacks ran, in what order and how often. The action holds the fixture's `this`, so it
    // must not be called after the test has ended.
    PanelAction Note(char sign) {
        return [this, sign] { done += sign; };
    }
    /// The settings serve as a window with buttons and a list.
    ui::Object& PointAt(std::string_view path) {
        Windows().ShowPanelNew(Settings);
        // The window gets time to finish opening, so the hand is pointed at a button that has
        // reached its place.
        Run(0.6);
        Guide().ShowGuidPanel_New(&Child(Settings, path));
        RunFrames();
        return Child(Settings, path);
    }

    std::string done;
};

TEST_F(GuideTest, HoweverAGuideEndsItsButtonWorksAndNoMaskStays) {
    const std::pair<const char*, std::function<void(ui::Object&)>> ways[]{
        {"press",
         [&](ui::Object& button) {
             // Add leaves the button's other handlers in place, so the guide ends by the button's
             // own click.
             button.clicked.Add([] { Guide().HideGuidPanel_New(); });
             TapAt(button);
         }},
        {"second guide",
         [&](ui::Object&) {
             Guide().ShowGuidPanel_New(&Child(Settings, "btn_close"));
             // The second guide takes over from the first: its own target is now the one that can
             // be pressed.
             EXPECT_FALSE(CanTap(Settings, "btn_left"));
             // Escape has to end the guide here, where the target is the close button. With
             // "btn_low" as the target the next test expects the same key to do nothing.
             Press("Escape");
         }},
        {"hidden window", [&](ui::Object&) { Windows().HidePanelNew(Settings); }},
        {"freed window", [&](ui::Object&) { Windows().HidePanelNew(Settings, {}, true); }},
        {"scene change", [&](ui::Object&) { LoadMission("Main_01_01"); }}};
    for (const auto& [way, leave] : ways) {
        SCOPED_TRACE(way);
        ui::Object& button = PointAt("btn_left");
        // The place is taken before leaving because some of the ways free the window, and the
        // button reference dies with it.
        const glm::vec2 place = button.ToRoot();
        ASSERT_TRUE(CanTap(Settings, "btn_left") && !CanTap(Settings, "btn_right"));
        leave(button);
        Run(0.3);
        EXPECT_FALSE(Sees(Hand) || Guide().Target());
        // The layout goes back to 0 so that the 1 expected at the end can come from nothing but
        // the tap on the button.
        GameManager::Instance()->SetGameLayout(0);
        Windows().ShowPanelNew(Settings);
        Run(0.6);
        // A guide must put its target back exactly where it was, even when its window was hidden
        // or the scene changed under it.
        EXPECT_EQ(Child(Settings, "btn_left").ToRoot(), place);
        Tap(Settings, "btn_left");
        EXPECT_EQ(GameManager::Instance()->GameLayout(), 1);
    }
}

TEST_F(GuideTest, OnlyEnterIsHeardAndItPressesTheTargetOnce) {
    ui::Object& first = PointAt("btn_low");
    Child(Settings, "btn_high").clicked.Set(Note('2'));
    // The callback given with a guide runs once the hand is up, so '1' marks the arrival at the
    // second button and '2' its press. One Return must stop at "1"; were the same key press heard
    // by the new target too, the result would be "12".
    first.clicked.Set([&] { Guide().ShowGuidPanel_New(&Child(Settings, "btn_high"), Note('1')); });
    Press("Escape");
    Press("Return");
    EXPECT_TRUE(Sees(Settings));
    EXPECT_EQ(done, "1");

    Guide().ShowGameTipWindow("tip001", Note('t'));
    Run(0.6);
    Press("Return");
    EXPECT_EQ(done, "1t") << "a tip lies above the hand";
    Run(0.6);
    Press("Return");
    EXPECT_EQ(done, "1t2");
    // The last press has ended the guide, so the end action is expected to run at once.
    EngineNotifications::RaiseGuidEndAction(Note('e'));
    EXPECT_EQ(done, "1t2e");
}

TEST_F(GuideTest, ACellKeepsItsGuideWhileItsListHasIt) {
    const ui::Object& cell = PointAt("list_languages[4]");
    auto& list = Child<ui::List>(Settings, "list_languages");
    // A refresh fills the cells again but must keep the same object at index 4, or the guide would
    // lose its target on each update.
    list.Refresh();
    RunFrames();
    EXPECT_TRUE(list.Count() == 11 && list.Cell(4) == &cell && CanTap(Settings, "list_languages[4]"));
    // With two cells left, index 4 is gone and the hand has to go with it.
    list.SetCount(2);
    RunFrames();
    EXPECT_FALSE(Sees(Hand));
}

TEST_F(GuideTest, WhatCannotBePressedGetsNoGuide) {
    ui::Object& button = PointAt("btn_low");
    // Hidden, disabled and untouchable are tried one at a time, each undone before the next. The
    // callback must stay silent as well, since no guide came up.
    for (const auto spoil : {&ui::Object::SetVisible, &ui::Object::SetEnabled, &ui::Object::SetTouchable}) {
        (button.*spoil)(false);
        Guide().ShowGuidPanel_New(&button, Note('x'));
        EXPECT_FALSE(Sees(Hand));
        (button.*spoil)(true);
    }
    EXPECT_EQ(done, "");
}

TEST_F(GuideTest, TipsComeOneAfterTheOtherWhileTheGameStandsStill) {
    // Tips must open and close with a game clock that stands still.
    GetWorld().clock.scale = 0;
    // The callback notes '!' if the tip window still exists and 'a' if it is gone. A tip asked for
    // from within it goes to the end of the queue, so tip025 comes after the chapter tip.
    Guide().ShowGameTipWindow("tip024", [&] {
        done += GameTipWindow::Instance() ? '!' : 'a';
        Guide().ShowGameTipWindow("tip025", Note('c'));
    });
    Guide().ShowGameTipWindow("tip031", Note('b'));
    // Asking twice for a waiting tip shows it once; a second showing would put another 'b' into
    // the result.
    Guide().ShowGameTipWindow("tip031", Note('b'));
    Windows().SetNewChapterTip();
    Windows().GetNewChapterTip();
    Run(0.6);
    EXPECT_EQ(TipTitle(), "The token shop");
    // A tap in the corner, away from the card, closes a plain tip. Escape, Return and the button
    // do the same for the next three.
    TapAt({40, 700});
    EXPECT_EQ(TipTitle(), "The lucky wheel");
    Press("Escape");
    EXPECT_EQ(TipTitle(), "A new chapter");
    Press("Return");
    EXPECT_EQ(TipTitle(), "Small shelves");
    Tap(Tip, "card.btn_ok");
    EXPECT_EQ(done, "abc");
    EXPECT_FALSE(GameTipWindow::Instance());
    EXPECT_EQ(VariousTimesManager::Instance()->GetGameTipTimes("tip024"), 0);
}

TEST_F(GuideTest, ATipWithoutARowHoldsNobodyUp) {
    LogWatch log;
    // The id has no row, yet the callback must run, because whoever asked is waiting for it to go
    // on. The second request names no tip at all and is answered likewise.
    Guide().ShowGameTipWindow("tip999", Note('a'));
    Windows().ShowPanelNew(Tip, GameTipWindowItem{.closeAction = Note('b')});
    EXPECT_TRUE(log.Has("tip999"));
    EXPECT_EQ(done, "ab");
    EXPECT_FALSE(Sees(Tip));
}

TEST_F(GuideTest, ATipWithAnOfferWaitsForItsButton) {
    GameTipPlusWindow::ShowGameTipPluseWindow("tip013", Note('a'));
    Run(0.6);
    // The corner tap that closes a plain tip must leave this one open; the checks after it still
    // find the button.
    TapAt({40, 700});
    EXPECT_EQ(TextOf(PanelName::GameTipPlusWindow, "card.btn_ok"), "Take it");
    Tap(PanelName::GameTipPlusWindow, "card.btn_ok", 2);
    EXPECT_EQ(done, "a");
    EXPECT_FALSE(Sees(PanelName::GameTipPlusWindow));
}

TEST_F(GuideTest, ABriefingIsReadBeforeItTeachesAndThatOnce) {
    Give("passed up to 1-1");
    // The same mission is loaded twice. The first start brings the tip and the second does not, so
    // the showing is remembered across the reload.
    for (const char* expected : {"Patience", "no tip"}) {
        LoadMission("Main_01_02");
        AwaitWindow(Briefing);
        Run(0.5);
        // Half a second into the briefing there is still no tip; it comes with the start button.
        EXPECT_EQ(TipTitle(), "no tip");
        Tap(Briefing, "btn_start");
        RunFrames(3);
        EXPECT_EQ(TipTitle(), expected);
        AwaitFight();
    }
}

TEST_F(GuideTest, TheMapTellsWhatRedMeansWhenItFirstShowsSome) {
    for (const auto& [before, title] : {std::pair("1-5", "no tip"), {"1-6", "What the job asks"}}) {
        Begin({.save = std::string("holds weapon 101, passed up to ") + before});
        // These two are marked as shown so that they cannot appear in place of the tip under test.
        // It follows Begin, which sets up a new save for each row.
        VariousTimesManager::Instance()->SetGameTipTimes("tip005");
        VariousTimesManager::Instance()->SetGameTipTimes("tip007");
        Show(PanelName::NewChoosePanel);
        Run(0.5);
        EXPECT_EQ(TipTitle(), title);
    }
}

TEST_F(GuideTest, TheHandLeadsToTheFreeHint) {
    Give("passed up to 1-8");
    LoadMission("Main_01_09");
    Tap(Briefing, "btn_start");
    AwaitWindow(Tip);
    EXPECT_EQ(TipTitle(), "Marks");
    Tap(Tip, "card.btn_ok");
    // The guide now points at the hint, so the start button is blocked and the tap on "btn_gps" is
    // the way on. That tap also begins the fight.
    EXPECT_FALSE(CanTap(Briefing, "btn_start"));
    Tap(Briefing, "btn_gps");
    EXPECT_FALSE(Sees(Hand));
    Run(0.5);
    EXPECT_TRUE(MissionCtrl::IsSniping() && MissionCtrl::Current()->GpsEquiped);

    Guide().ShowGameTipWindow("tip037");
    Run(0.6);
    EXPECT_FALSE(input::Input::Current().HoldsMouse());
    // In a running fight Escape normally opens the pause. Here the tip takes the key, and the
    // mouse must be held again two frames later.
    Press("Escape");
    RunFrames(2);
    EXPECT_TRUE(input::Input::Current().HoldsMouse()) << "the key that ends a tip pauses nothing";
}

TEST_F(GuideTest, ADoubleClickIntoTheFightIsNoShot) {
    Give("passed up to 1-9, holds weapon 101");
    // Waits for the fight, then clicks twice with `pace` seconds before each click: at 0.1 s and
    // 0.2 s by default, at 0.6 s and 1.2 s for the free hint. The rounds are read afresh on each
    // call, so the check does not depend on what came before.
    const auto expectNoShot = [&](const std::string& after, float pace = 0.1f) {
        Wait("the fight", [] { return MissionCtrl::IsSniping(); });
        const int rounds = MissionCtrl::Weapon()->CurBulletNum();
        for (int i = 0; i < 2; ++i) {
            Run(pace);
            Press("MouseLeft");
        }
        EXPECT_EQ(MissionCtrl::Weapon()->CurBulletNum(), rounds) << after;
    };
    LoadMission("Main_01_09");
    Tap(Briefing, "btn_start");
    Tap(Tip, "card.btn_ok");
    Tap(Briefing, "btn_gps");
    expectNoShot("the free hint, which begins the fight", 0.6f);
    LoadMission("Main_01_10");
    Tap(Briefing, "btn_start");
    expectNoShot("the start");
    Press("Escape");
    AwaitWindow(PanelName::PauseWindow);
    Run(0.6);
    TapAt(Child(PanelName::PauseWindow, "btn_continue"));
    expectNoShot("the pause");
    Run(0.5);
    // The counter-check: once the grace time is over, a click does fire. Without it the test would
    // also pass with a weapon that never shoots.
    Press("MouseLeft");
    EXPECT_LT(MissionCtrl::Weapon()->CurBulletNum(), MissionCtrl::Weapon()->CurClipSize());
}

TEST_F(GuideTest, AfterALossTheBriefingOfThatMissionTellsOfTheHint) {
    Give("passed up to 1-7");
    const auto tip = [this](const char* mission, bool isLeft) {
        LoadMission(mission);
        VariousTimesManager::Instance()->canUseFreeGPS = true; // as after its loss
        // Either another mission is loaded or the scene is loaded again as it stands; the hint may
        // be offered in the second case alone.
        isLeft ? LoadMission("Main_01_07") : LoadingSceneManager::LoadScene();
        AwaitWindow(Briefing);
        // The title is read one second after loading has ended, so "no tip" means that none came
        // and not that it was read too early.
        Wait("the briefing", [] { return !LoadingSceneManager::IsLoading(); });
        Run(1);
        return TipTitle();
    };
    EXPECT_EQ(tip("Main_01_08", true), "no tip") << "of another one";
    EXPECT_EQ(tip("Main_01_08", false), "Let me help");
}

} // namespace
