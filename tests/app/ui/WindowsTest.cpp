/*
 * Drives the window manager the way a player and game code do: it shows and hides windows, taps
 * points or presses keys, lets time run, then looks at what is seen or was called. The fixture
 * puts a counting window in the place of MissOutWindow, so static counters tell how often the
 * manager began, showed, relabelled or ended it. Hiding keeps a window's object unless the call
 * asks for its end, and several tests build on that difference. Many others turn on whether a
 * press comes before or after a rest has run out, so the lengths given to Run matter.
 */
#include "app/GameManager.h"
#include "app/ui/FloatingTip.h"
#include "app/ui/payloads/Boxes.h"
#include "core/PanelName.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "screens/common/dialogs/MissOutWindow.h"
#include "support/StageTest.h"

using enum PanelName;

namespace {

/// A window whose life is counted. It takes the place of a common dialog.
class CountedWindow : public FairyUIBase {
public:
    // Static, because the manager creates and destroys the instances itself: the counts must
    // outlive a window and add up over its successors.
    static inline int begun, shown, ended, texts;
    static inline std::string payload;

    void OnInit() override { ++begun; }
    void DoShowAnimation() override {
        FairyUIBase::DoShowAnimation();
        ++shown;
        // Null when the window was shown without a payload or with one of another type; both are
        // written down as "none".
        const auto* item = Payload<MissOutWindowItem>();
        payload = item ? NameOf(item->panel) : "none";
    }
    void OnLanguageChange() override { ++texts; }
    void OnDestroyed() override { ++ended; }
};

/// Its yes decides, its no does not; both count.
class DecidingWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_yes, btn_no;
    Ref<ui::Transition> chose;
    int presses = 0, hidden = 0;

    using FairyUIBase::UndoDecision;
    void OnAddEvent() override {
        // The first press on yes locks the window: from then on neither button counts, not even
        // the plain click on no.
        OnDecision(btn_yes, [this] { ++presses; });
        OnClick(btn_no, [this] { ++presses; });
    }
    void DoHideAnimation() override {
        // The callback runs only if the hiding reaches its end, so hidden counts finished hidings
        // and not the calls that began them.
        HideAfter(chose, [this] { ++hidden; });
    }
    const FieldList& Fields() const override;
    int PressAll() {
        presses = 0;
        // The order matters. In a fresh window the first no and the first yes count, and the
        // second yes and the last no fall on a decided window, which gives 2. With a decision
        // already standing the result is 0.
        for (const auto& button : {btn_no, btn_yes, btn_yes, btn_no})
            button->Click();
        return presses;
    }
};
FIELDS(DecidingWindow, btn_yes, btn_no, chose)

class WindowsTest : public StageTest {
protected:
    WindowsTest() {
        // Must come before a test shows MissOutWindow, since the class is looked up by this name.
        // A test may register another class over it.
        RegisterWindow<CountedWindow>(MissOutWindow);
        // Statics keep their values from one test to the next, so they start again here. The
        // payload needs no reset: the tests that read it show the window first, and that writes
        // it.
        CountedWindow::begun = CountedWindow::shown = CountedWindow::ended = CountedWindow::texts = 0;
    }

    /// Enter presses it, too.
    static void PutButton(PanelName window, std::function<void()> press, glm::vec2 place = {500, 300}) {
        // The window must have been shown before, because its object is used without a check for
        // null. With the default place the button spans 500 to 700 by 300 to 360, so a tap at
        // {600, 330} hits its middle.
        auto& button = Windows().GetPanelObj(window)->Add(ui::Build("Common/Button"));
        button.Apply({.key = ui::Key::Main, .number = 1});
        button.SetPosition(place);
        button.SetSize({200, 60});
        button.clicked.Set(std::move(press));
    }
};

} // namespace

TEST_F(WindowsTest, AWindowBeginsOnceAndIsShownManyTimes) {
    FairyUIBase* window = Windows().ShowPanelNew(MissOutWindow, MissOutWindowItem{.panel = ShopPanel});
    EXPECT_EQ(CountedWindow::payload, "ShopPanel");
    Windows().HidePanelNew(MissOutWindow);
    EXPECT_FALSE(Sees(MissOutWindow));
    // Hiding drops the payload. Otherwise the next show, which brings none, would still find
    // ShopPanel.
    EXPECT_FALSE(window->actionItemBase.has_value());
    // The same pointer comes back: a hidden window is shown again, not built anew.
    EXPECT_EQ(Windows().ShowPanelNew(MissOutWindow), window);
    EXPECT_EQ(CountedWindow::payload, "none");
    EXPECT_EQ(CountedWindow::begun, 1);
    EXPECT_EQ(CountedWindow::shown, 2);

    // The third argument ends the window instead of only hiding it, so the show after it has to
    // build a second one and OnInit runs again.
    Windows().HidePanelNew(MissOutWindow, {}, true);
    EXPECT_EQ(CountedWindow::ended, 1);
    EXPECT_EQ(Windows().GetPanelObj(MissOutWindow), nullptr);
    Windows().ShowPanelNew(MissOutWindow);
    EXPECT_EQ(CountedWindow::begun, 2);
}

TEST_F(WindowsTest, APayloadOfAnotherTypeIsAnError) {
    LogWatch log;
    Windows().ShowPanelNew(MissOutWindow, GetrewardItem());
    EXPECT_EQ(CountedWindow::payload, "none");
    EXPECT_TRUE(log.Has("takes a MissOutWindowItem and was shown with a GetrewardItem"));
}

TEST_F(WindowsTest, TheFirstDecisionStandsUntilItFailsOrTheNextShow) {
    // Replaces the fixture's CountedWindow. If the later registration did not win, the cast to a
    // reference in the next line would throw.
    RegisterWindow<DecidingWindow>(MissOutWindow);
    auto& window = dynamic_cast<DecidingWindow&>(*Windows().ShowPanelNew(MissOutWindow));
    EXPECT_EQ(window.PressAll(), 2);
    EXPECT_EQ(window.PressAll(), 0);
    // Takes the decision back without a new show, as for a choice that could not be carried out.
    window.UndoDecision();
    EXPECT_EQ(window.PressAll(), 2);
    // Showing a window that is still visible also clears its decision.
    Windows().ShowPanelNew(MissOutWindow);
    EXPECT_EQ(window.PressAll(), 2);

    // Clears the decision left by the last PressAll. Without this the zero below would prove
    // nothing about hiding, as a standing decision gives zero as well.
    Windows().ShowPanelNew(MissOutWindow);
    Windows().HidePanelNew(MissOutWindow);
    EXPECT_EQ(window.PressAll(), 0) << "on its way out";
    Windows().ShowPanelNew(MissOutWindow);
    // Long enough for the interrupted hiding to have ended if it were still going on.
    Run(1);
    EXPECT_TRUE(Sees(MissOutWindow)) << "a new show breaks the hiding off";
    // Hides twice, yet the callback may run only once: the broken-off hiding must not count, nor
    // must a hide of a window that is already gone from sight.
    for (int i = 0; i < 2; ++i) {
        Windows().HidePanelNew(MissOutWindow);
        Run(1);
    }
    EXPECT_FALSE(Sees(MissOutWindow));
    EXPECT_EQ(window.hidden, 1);
}

TEST_F(WindowsTest, WhatIsNotThereDoesNoHarm) {
    LogWatch log;
    EXPECT_EQ(Windows().ShowPanelNew(TembrixWindow), nullptr);
    int calls = 0;
    // The callback still comes, and at once, so that a caller who goes on from it is not left
    // waiting. The hide adds no second error to the one from the show.
    Windows().HidePanelNew(TembrixWindow, [&] { ++calls; });
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(log.Errors(), std::vector<std::string>{"no class is registered for the window TembrixWindow"});
}

TEST_F(WindowsTest, WindowsStandInLayersWhateverTheOrderOfShowing) {
    // The order of showing differs from the order of the layers on purpose: Front2 lies below
    // FrontTips, and FrontTips below FrontMask. Once BuyBgWindow is hidden, MissOutWindow is on
    // top although CommonBgPanel was shown after it.
    Windows().ShowPanelNew(MissOutWindow); // FrontTips
    Windows().ShowPanelNew(CommonBgPanel); // Front2
    Windows().ShowPanelNew(BuyBgWindow);   // FrontMask
    const auto onTop = [&] {
        // Starts at the object hit at this point and climbs until the grandparent is root, which
        // makes it a window. A hit on a bare layer or on root itself ends above the windows, and
        // its name then matches none of them.
        const ui::Object* at = &root.At({640, 360});
        while (at->Parent() && at->Parent()->Parent() != &root) // the root, a layer, a window
            at = at->Parent();
        return at->name;
    };
    EXPECT_EQ(onTop(), "BuyBgWindow");
    Windows().HidePanelNew(BuyBgWindow);
    EXPECT_EQ(onTop(), "MissOutWindow");
}

TEST_F(WindowsTest, ASwitchEndsTheWindowsOfOneSide) {
    for (const PanelName panel : {MissOutWindow, CommonBgPanel, GradeWindow, BuyBgWindow})
        Windows().ShowPanelNew(panel);
    // FitiosPanel was not shown: the list may name windows that do not exist. Being kept saves the
    // object only, since CommonBgPanel is hidden all the same.
    static constexpr std::array kept{CommonBgPanel, FitiosPanel};
    Windows().HideAllGameOutPanel(kept);
    EXPECT_EQ(Windows().GetPanelObj(MissOutWindow), nullptr);
    EXPECT_EQ(Windows().GetPanelObj(GradeWindow), nullptr);
    EXPECT_NE(Windows().GetPanelObj(CommonBgPanel), nullptr);
    EXPECT_FALSE(Sees(CommonBgPanel));
    EXPECT_TRUE(Sees(BuyBgWindow)) << "lies above the menus, but belongs to the mission";
    Windows().HideAllGameIn();
    EXPECT_EQ(Windows().GetPanelObj(BuyBgWindow), nullptr);
    EXPECT_NE(Windows().GetPanelObj(CommonBgPanel), nullptr);
}

TEST_F(WindowsTest, AWindowComesBackAfterItsPackageWasRemoved) {
    Windows().RemoveUIPackage();
    // The second call finds the package already removed and must bear that; the show afterwards
    // has to bring it back.
    Windows().RemoveUIPackage();
    EXPECT_NE(Windows().ShowPanelNew(BuyTipPanel), nullptr);
}

TEST_F(WindowsTest, ANewWindowTakesNoTouchForHalfASecond) {
    int clicks = 0;
    Windows().ShowPanelNew(GradeWindow);
    auto& button = Child<ui::Button>(GradeWindow, "btn_ok");
    button.clicked.Set([&] { ++clicks; });
    TapAt(button);
    EXPECT_EQ(clicks, 0);
    // Passes the half second counted from the first show. The tap before it is lost, not kept for
    // later, so the count goes from 0 to 1.
    Run(0.6);
    TapAt(button);
    EXPECT_EQ(clicks, 1);
    Windows().HidePanelNew(GradeWindow);
    Windows().ShowPanelNew(GradeWindow);
    TapAt(button);
    EXPECT_EQ(clicks, 2) << "only its first show is guarded";
}

TEST_F(WindowsTest, AScreenTakesNoTouchForHalfASecondWheneverAPressLeadsToIt) {
    // Two passes, because a screen rests on every such opening, unlike an ordinary window, which
    // rests on its first show only.
    for (int showing = 1; showing <= 2; ++showing) {
        Windows().ShowPanelNew(HomePanel);
        Run(0.6);
        Windows().GoTo(ShopPanel);
        Run(0.4);
        EXPECT_FALSE(CanTap(ShopPanel, "btn_return")) << showing;
        // Makes 0.6 seconds since GoTo; the check before it stood at 0.4, on the other side of the
        // limit.
        Run(0.2);
        EXPECT_TRUE(CanTap(ShopPanel, "btn_return")) << showing;
        Windows().ShowShopPanelByIndex(1);
        EXPECT_TRUE(CanTap(ShopPanel, "btn_return")) << "another of its pages";
        Windows().GoBack();
        EXPECT_TRUE(CanTap(HomePanel, "btn_campaign")) << "who goes back may go on at once";
    }
}

TEST_F(WindowsTest, WhatAPressBringsUnderTheFingerRestsUntilNobodyPressesOn) {
    int bought = 0;
    const auto buy = [&] { ++bought; };
    const auto close = [] { Windows().HidePanelNew(MissOutWindow); };
    Windows().ShowPanelNew(GradeWindow);
    Windows().ShowPanelNew(MissOutWindow);
    // This button and the one in MissOutWindow share a place, so the tap that closes the upper
    // window leaves the finger on a button that buys. The second buy button lies apart from both.
    PutButton(GradeWindow, buy);
    PutButton(GradeWindow, buy, {900, 300});
    PutButton(MissOutWindow, close);
    Run(0.6);
    // The first tap closes the window and the next three fall on the buy button. They are 0.3
    // seconds apart, so each one renews the rest before it can run out.
    for (int press = 0; press < 4; ++press) {
        TapAt({600, 330});
        Run(0.3);
    }
    EXPECT_FALSE(Sees(MissOutWindow));
    EXPECT_EQ(bought, 0);
    TapAt({1000, 330});
    EXPECT_EQ(bought, 1) << "who goes elsewhere means it";
    // A pause without presses ends the rest, after which the same place answers again.
    Run(0.6);
    TapAt({600, 330});
    EXPECT_EQ(bought, 2);
}

TEST_F(WindowsTest, EnterRestsWhenItMeansSomethingElseUnlessTheArrowKeysChoseThat) {
    int bought = 0;
    Windows().ShowPanelNew(GradeWindow);
    PutButton(GradeWindow, [&] { ++bought; });
    Windows().ShowPanelNew(MissOutWindow);
    // Lies elsewhere than the buy button, since for Enter the place does not matter: what counts
    // is that the key now means another button.
    PutButton(MissOutWindow, [] { Windows().HidePanelNew(MissOutWindow); }, {900, 600});
    Run(0.6);
    for (int press = 0; press < 4; ++press) {
        Press("Return");
        Run(0.3);
    }
    EXPECT_FALSE(Sees(MissOutWindow));
    EXPECT_EQ(bought, 0);
    // Together with the 0.3 seconds after the last press this makes a pause of 0.6, enough to end
    // the rest.
    Run(0.3);
    Press("Return");
    EXPECT_EQ(bought, 1);
    // The window was only hidden, so it still has its button and none needs to be put again.
    Windows().ShowPanelNew(MissOutWindow);
    Run(0.6);
    Press("Return");
    // Choosing with an arrow key shows that the player has seen the new button, so the Return
    // right after it counts without a pause.
    Press("Down");
    Press("Return");
    EXPECT_EQ(bought, 2);
}

TEST_F(WindowsTest, WhoPressesOnIsAnsweredOnceHeHasSeenWhatIsThere) {
    // The first pass taps and the second presses Return; both have to keep the same times.
    for (const char* key : {"", "Return"}) {
        int answers = 0;
        const auto secondsUntilAnswer = [&] {
            const double begin = world.clock.realNow;
            // Presses every quarter second until the button answers. Run also follows the press
            // that was answered, so the result includes that last step: an answer at 3.0 seconds
            // is returned as 3.25. Without an answer it ends after about 10 seconds, far outside
            // the expected range.
            for (answers = 0; answers == 0 && world.clock.realNow < begin + 10; Run(0.25))
                *key ? Press(key) : TapAt({600, 330});
            return world.clock.realNow - begin;
        };
        Windows().ShowPanelNew(GradeWindow);
        PutButton(GradeWindow, [&] { ++answers; });
        EXPECT_NEAR(secondsUntilAnswer(), 3.3, 0.3) << key << " in a new window";
        Windows().ShowPanelNew(MissOutWindow);
        PutButton(MissOutWindow, [] { Windows().HidePanelNew(MissOutWindow); });
        Run(0.6);
        // The first press closes the upper window, and those after it fall on the button below,
        // which holds out about as long as one in a new window.
        EXPECT_NEAR(secondsUntilAnswer(), 3.4, 0.4) << key << " below a window";
        // Ends both windows, because only the first show of a window is guarded: the second pass
        // needs new ones.
        Windows().HidePanelNew(GradeWindow, {}, true);
        Windows().HidePanelNew(MissOutWindow, {}, true);
    }
}

TEST_F(WindowsTest, ANewLanguageReachesEveryWindow) {
    Windows().ShowPanelNew(MissOutWindow);
    // Hidden, not ended, so the object still exists and has to follow the change of language.
    Windows().HidePanelNew(MissOutWindow);
    Windows().ShowPanelNew(GradeWindow);
    // Drops whatever the shows have counted, so that the 1 below belongs to the new language
    // alone.
    CountedWindow::texts = 0;
    Give("speaks de");
    EXPECT_EQ(CountedWindow::texts, 1) << "hidden ones, too";
    EXPECT_EQ(TextOf(GradeWindow, "btn_ok"), "Gefällt mir");
}

TEST_F(WindowsTest, TextsComeInTheLanguageOfTheSettings) {
    const LanguageEntity& row = *ConfigManager::Instance()->GetLanguageEntity("popup_yes");
    // Pairs each language name with the column it must read. Two names share CN_s, and Korean is
    // expected to get the English text.
    const std::pair<const char*, std::string> cases[]{{"English", row.EN},
                                                      {"Chinese", row.CN_s},
                                                      {"ChineseSimplified", row.CN_s},
                                                      {"ChineseTraditional", row.TC},
                                                      {"Japanese", row.JP},
                                                      {"Russian", row.RU},
                                                      {"French", row.FR},
                                                      {"German", row.DE},
                                                      {"Spanish", row.ES},
                                                      {"Portuguese", row.PT},
                                                      {"Indonesian", row.RI},
                                                      {"Afrikaans", row.MY},
                                                      {"Korean", row.EN}};
    for (const auto& [language, text] : cases) {
        GameManager::Instance()->SetLanguage(language);
        EXPECT_EQ(Windows().GetLanguageStr("popup_yes"), text) << language;
    }
    LogWatch log;
    EXPECT_EQ(Windows().GetLanguageStr(""), "");
    EXPECT_TRUE(log.Lines().empty());
    // A key without a text is returned as it stands and logged, so the caller always has something
    // to show.
    EXPECT_EQ(Windows().GetLanguageStr("rock&roll"), "rock&roll");
    EXPECT_TRUE(log.Has("rock&roll"));
}

TEST_F(WindowsTest, ATipFloatsUpAndEnds) {
    ui::Group& window = *Windows().ShowPanelNew(CommonBgPanel)->mainUI;
    const std::size_t before = window.Children().size();
    int ends = 0;
    ShowFloatingTip(window, "Full", [&] { ++ends; });
    // Holds the first tip itself, as the last child will be another one once the second tip is
    // added.
    const Ref<ui::Object> first = window.Children().back().get();
    Run(0.02);
    EXPECT_NEAR(first->Position().y, 288, 2);
    Run(1);
    ShowFloatingTip(window, "Empty");
    Run(0.1);
    EXPECT_GE(window.Children().back()->Position().y - first->Position().y, first->Size().y)
        << "they do not cover each other";
    // The first tip is now 0.02 + 1 + 0.1 + 1.7 = 2.82 seconds old and must have reported its end
    // exactly once.
    Run(1.7);
    EXPECT_EQ(ends, 1);
    // Brings the second tip, which was given no callback, to 3.8 seconds. By then both must have
    // left the window.
    Run(2);
    EXPECT_EQ(window.Children().size(), before);
}

TEST_F(WindowsTest, ATextIsTypedByWholeSigns) {
    auto& field = root.Add<ui::Text>("field");
    field.SetText("before");
    Windows().ShowDotext("", 1, field);
    EXPECT_EQ(field.GetText(), "");
    // Stops game time: the typing has to go on by real time.
    world.clock.scale = 0;
    // Four signs in 0.4 seconds make 0.1 per sign, so after 0.06 only the first stands there. Each
    // of them takes three bytes in UTF-8, and a cut between bytes would leave a broken sign.
    Windows().ShowDotext("静かな風", 0.4f, field);
    Run(0.06);
    EXPECT_EQ(field.GetText(), "静");
    Run(0.6);
    EXPECT_EQ(field.GetText(), "静かな風");

    // At 0.0025 seconds per sign a frame has to add several at once. After 0.3 seconds an even
    // pace has reached about 120 of 200, and after 0.6 the text must be whole.
    const std::string sentence(200, 'a'); // more signs than frames
    Windows().ShowDotext(sentence, 0.5f, field);
    Run(0.3);
    EXPECT_LT(field.GetText().size(), sentence.size());
    Run(0.3);
    EXPECT_EQ(field.GetText(), sentence);
}

TEST_F(WindowsTest, ScreensLeadBackToWhereTheyWereOpened) {
    for (const PanelName screen : {NewChoosePanel, ActivityPanel, EquipmentPanel, ShopPanel})
        Windows().ShowPanelNew(screen);
    // Drops EquipmentPanel and ShopPanel from the way back, so the next GoBack leads to
    // NewChoosePanel.
    Windows().ReturnTo(ActivityPanel); // out of a mission that began there
    // HomePanel comes twice: it is the end of the way back even though it was not opened here, and
    // a further GoBack stays on it.
    for (const PanelName below : {NewChoosePanel, HomePanel, HomePanel}) {
        Windows().GoBack();
        for (const PanelName screen : PanelTable::Screens())
            EXPECT_EQ(Sees(screen), screen == below) << NameOf(screen) << " with " << NameOf(below);
    }
}

TEST_F(WindowsTest, AHighRankHasTheLastOfTheDrawnCountries) {
    // Both ranks lie past the end of the list and get its last entry. Equal results from two calls
    // also show that the country is not drawn afresh for each call.
    EXPECT_EQ(Windows().GetRandomCountry(1000), Windows().GetRandomCountry(99));
}
