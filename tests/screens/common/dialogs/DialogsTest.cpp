/*
 * Tests the dialogs that other screens share: toasts, the list of rewards, questions with two
 * answers, the waiting mask and the common menu background. Tests call the window manager, let
 * time pass with Run and look at what is visible. Several stop the game clock first, since these
 * windows have to move and close while the game stands still. Actions in the payloads count their
 * calls, which shows whether an answer ran and which window it left open.
 */
#include "app/ui/TweenAnimationManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "rules/progress/MissionsManager.h"
#include "screens/common/dialogs/BuyTipPanel.h"
#include "screens/common/dialogs/CommonBgPanel.h"
#include "screens/common/dialogs/MissOutWindow.h"
#include "support/StageTest.h"

using enum PanelName;

class DialogsTest : public StageTest {
protected:
    static std::string Toast() { return TextOf(TipWindow, "Text_Title"); }
    // Looks inside the open reward window, so the window has to be there before this is called.
    static ui::List& Lines() { return Child<ui::List>(GetRewardWindow, "btn_close.List_GetAll"); }
    static ui::Button& Answer(PanelName panel, std::string_view name) {
        return Child<ui::Button>(panel, name);
    }
    // Counts by opacity and not by children, because a line may already be in the list while it is
    // still invisible.
    int LinesInSight() {
        int count = 0;
        for (const auto& line : Lines().Children())
            count += line->Alpha() > 0 ? 1 : 0;
        return count;
    }
};

// --- Toasts

TEST_F(DialogsTest, TheFirstToastDropsOthersAndLaterOnesAreReplaced) {
    // Two toasts in the same moment: the first one stays and the second is dropped. A second
    // later, further down, a new one replaces the text.
    Windows().ShowTipWindow("popup_yes");
    Windows().ShowTipWindow("popup_no");
    EXPECT_EQ(Toast(), "Yes");
    Run(1);
    // The length is taken from the animation itself, so the waits below follow if it is changed.
    const Ref<ui::Transition> show = &Child<ui::Transition>(TipWindow, "show");
    Run(show->Length());
    EXPECT_FALSE(Sees(TipWindow));

    Windows().ShowTipWindow("popup_yes");
    Run(1);
    Windows().ShowTipWindow("popup_no");
    EXPECT_EQ(Toast(), "No");
    // One second had passed before the text changed. Length - 0.9 more makes Length + 0.1 since
    // the start, so the window is gone although the new text had less than a full showing.
    Run(show->Length() - 0.9);
    EXPECT_FALSE(Sees(TipWindow)) << "the new text has only the time that was left";
}

TEST_F(DialogsTest, ToastsGoOnAfterTheirWindowWasEndedMeanwhile) {
    Windows().ShowTipWindow("popup_yes");
    // Ends the window in the middle of its showing. Whatever holds back a second toast must be
    // released by this too, or no later one would appear.
    Windows().HideAllGameOutPanel({});
    Run(0.1);
    Windows().ShowTipWindow("popup_no");
    EXPECT_EQ(Toast(), "No");
}

TEST_F(DialogsTest, AToastCanNameSomethingOrBeSeveral) {
    Windows().ShowTipWindow("popup_diamonbuy_desc", "3");
    EXPECT_EQ(Toast(), "Pay 3 diamonds?");
    Run(4);
    // Without an argument the placeholder stays in the text as it is.
    Windows().ShowTipWindow("popup_diamonbuy_desc");
    EXPECT_EQ(Toast(), "Pay {0} diamonds?");
    Run(4);
    Windows().ShowTipWindowList({"one", "two", "three"});
    // Each toast of the list is a further child of the same window, so the count grows by one as
    // the next comes a second later.
    const std::size_t before = Child<ui::Group>(TipWindow).Children().size();
    Run(1);
    EXPECT_EQ(Child<ui::Group>(TipWindow).Children().size(), before + 1);
    Run(1);
    EXPECT_TRUE(Sees(TipWindow));
    Run(3);
    EXPECT_FALSE(Sees(TipWindow));
}

// --- Rewards

TEST_F(DialogsTest, RewardsComeOneAfterTheOtherAlsoWhileTheGameStandsStill) {
    struct Listener : Referable {
        std::vector<std::pair<ItemType, int>> changes;
        void Hear(ItemType type, int count) { changes.emplace_back(type, count); }
    } listener;
    EngineNotifications::ItemChanged.Add({&listener, &Listener::Hear});
    // The game clock stands still from here on, so the lines can appear just if they run on a time
    // of their own.
    world.clock.scale = 0;
    int closed = 0;
    Windows().ShowGetRewardWindow({.listGetRewardItems = {{GetRewardType::Item, "Diamond", 20},
                                                          {GetRewardType::Weapon, "102", 1},
                                                          {GetRewardType::LiBao, "7", 1}},
                                   .closeAction = [&] { ++closed; }});
    // The lines come one by one: one after 0.04 seconds, two after 0.2, and all three after 1.2. A
    // tap before the last one stands must not close the window.
    Run(0.04);
    EXPECT_EQ(LinesInSight(), 1);
    Run(0.16);
    EXPECT_EQ(LinesInSight(), 2);
    TapAt({640, 600});
    EXPECT_TRUE(Sees(GetRewardWindow)) << "the last line does not stand yet";
    Run(1);
    EXPECT_EQ(LinesInSight(), 3);
    EXPECT_EQ(Lines().Cell(0)->Get<ui::Text>("Text_Count").GetText(), "×20");
    TapAt({640, 600});
    EXPECT_FALSE(Sees(GetRewardWindow));
    EXPECT_EQ(closed, 1);

    // The status bar counts up by itself.
    EXPECT_EQ(preferences.GetInt("STOREITEMDiamond"), 20);
    // The stored count is already 20, but listeners hear a change of 0. Reporting 20 as well would
    // make the status bar count the diamonds twice.
    EXPECT_EQ(listener.changes, (std::vector{std::pair{ItemType::Diamond, 0}}));
    EXPECT_TRUE(TweenAnimationManager::Instance()->showitemList.empty()) << "nobody would see them fly";
}

TEST_F(DialogsTest, AnyRewardWindowCanBeClosed) {
    // No rewards, or one whose weapon is unknown, must still leave a window that a tap can close,
    // or the player would be held there.
    Windows().ShowGetRewardWindow({});
    Run(1);
    TapAt({640, 600});
    EXPECT_FALSE(Sees(GetRewardWindow));
    Windows().ShowGetRewardWindow({.listGetRewardItems = {{GetRewardType::Weapon, "no such weapon", 1}}});
    Run(1);
    TapAt({640, 600});
    EXPECT_FALSE(Sees(GetRewardWindow));
}

TEST_F(DialogsTest, ManyRewardsScroll) {
    // Twenty copies of one entry, more than the list can show at once.
    Windows().ShowGetRewardWindow({.listGetRewardItems = {20, {GetRewardType::Item, "Diamond", 1}}});
    Run(4);
    EXPECT_GT(Lines().Offset(), 0);
    EXPECT_TRUE(Lines().InRoot().Has(Lines().Cell(19)->InRoot().Middle())) << "follows the newest line";
    // Pulling down by 200 brings the list back to its top. Letting go must not count as the tap
    // that closes the window, while a real tap on a line does.
    Drag(GetRewardWindow, "btn_close.List_GetAll", {0, 200});
    EXPECT_EQ(Lines().Offset(), 0);
    EXPECT_TRUE(Sees(GetRewardWindow)) << "a drag is no tap";
    TapAt(*Lines().Cell(3));
    EXPECT_FALSE(Sees(GetRewardWindow));
}

TEST_F(DialogsTest, DialogsComeAndGoWhileTheGameStandsStill) {
    world.clock.scale = 0;
    Windows().ShowTipPane({});
    Windows().ShowTipWindowList({"one", "two"});
    Run(1);
    EXPECT_EQ(Child(BuyTipPanel, "box").Alpha(), 1);
    // Four seconds in all see both toasts through, although the game clock has not moved.
    Run(3);
    EXPECT_FALSE(Sees(TipWindow));
    Windows().ShowTipWindow("popup_yes");
    Run(1);
    EXPECT_EQ(Child(TipWindow, "Text_Title").Alpha(), 1);
}

TEST_F(DialogsTest, FullEnergySaysSo) {
    // With the flag set, the line tells that energy is full in place of the amount.
    Windows().ShowGetRewardWindow(
        {.listGetRewardItems = {{GetRewardType::Item, "Power", 5}}, .fullpowerShow = true});
    Run(1);
    EXPECT_EQ(Lines().Cell(0)->Get<ui::Text>("Text_Count").GetText(), "Full energy");
}

// --- Questions

TEST_F(DialogsTest, TheAnswersOfAQuestionCloseIt) {
    int yes = 0;
    // The payload's own actions hide the pane, so each answer has to bring its action along.
    // Asking a second time right after a refusal must use the new actions, not those of the
    // question before.
    const auto ask = [&] {
        Windows().ShowTipPane({.info = "40 diamonds?",
                               .itemInfo = "Heron",
                               .yesAction =
                                   [&] {
                                       ++yes;
                                       Windows().HideTipPane();
                                   },
                               .noAction = [&] { Windows().HideTipPane(); }});
    };
    ask();
    EXPECT_EQ(TextOf(BuyTipPanel, "text_info"), "40 diamonds?");
    Run(1);
    TapAt(Answer(BuyTipPanel, "btn_no"));
    EXPECT_FALSE(Sees(BuyTipPanel));
    ask();
    TapAt(Answer(BuyTipPanel, "btn_yes"));
    EXPECT_FALSE(Sees(BuyTipPanel));
    EXPECT_EQ(yes, 1) << "each question has its own answers";
}

TEST_F(DialogsTest, LettingAnOfferGoClosesIt) {
    // Keeping the offer closes the question alone, and letting it go closes the window behind it
    // too. The offer is shown anew in each pass, since it may still be open from the last.
    for (const auto& [answer, stays] : {std::pair{"btn_yes", true}, std::pair{"btn_no", false}}) {
        Windows().ShowPanelNew(GradeWindow);
        Windows().ShowPanelNew(MissOutWindow, MissOutWindowItem{.panel = GradeWindow});
        Run(0.5);
        TapAt(Answer(MissOutWindow, answer));
        Run(0.5);
        EXPECT_FALSE(Sees(MissOutWindow)) << answer;
        EXPECT_EQ(Sees(GradeWindow), stays) << answer;
    }
}

TEST_F(DialogsTest, PayingOffAWaitAsksFirst) {
    int paid = 0;
    // The action merely counts and does not hide anything, so the window is still there after
    // btn_ok and has to be closed by its own button.
    Windows().ShowSkipTimeWindow({.yesAction = [&] { ++paid; }});
    Run(1);
    TapAt(Answer(SkipTimeWindow, "btn_ok"));
    EXPECT_TRUE(Sees(SkipTimeWindow)) << "the action closes it";
    TapAt(Answer(SkipTimeWindow, "btn_close"));
    EXPECT_FALSE(Sees(SkipTimeWindow));
    EXPECT_EQ(paid, 1);
}

TEST_F(DialogsTest, TheHandShowsTheFirstPurchase) {
    const TipItem question{.yesAction = [] { Windows().HideTipPane(); }};
    Windows().ShowTipPane(question);
    EXPECT_FALSE(Sees(GuidPanel));
    // The hand comes with this progress and not before, as the first question above shows.
    Give("passed up to 1-5");
    Windows().ShowTipPane(question);
    Run(1);
    // The hand's mask leaves just the one button free. When the answer closes the question, the
    // mask has to go with it, or the screen would stay blocked.
    EXPECT_FALSE(CanTap(PanelName::BuyTipPanel, "btn_no"));
    Tap(PanelName::BuyTipPanel, "btn_yes");
    RunFrames();
    EXPECT_FALSE(Sees(GuidPanel)) << "its mask goes with the question";
}

// --- Others

TEST_F(DialogsTest, TheMaskGivesUpAfterTenSecondsOfItsOwn) {
    // The second showing begins 8 seconds after the first. Nine seconds later the first would have
    // run out long ago, yet the mask stands. At 10.5 seconds of its own time it is gone.
    Windows().ShowPanelNew(BuyBgWindow);
    Run(3);
    Windows().HidePanelNew(BuyBgWindow);
    Run(5);
    Windows().ShowPanelNew(BuyBgWindow);
    Run(9);
    EXPECT_TRUE(Sees(BuyBgWindow)) << "the time of the first show is void";
    Run(1.5);
    EXPECT_FALSE(Sees(BuyBgWindow));
    // A payload, even one left at its defaults, turns the time limit off.
    Windows().ShowPanelNew(BuyBgWindow, MissOutWindowItem());
    Run(20);
    EXPECT_TRUE(Sees(BuyBgWindow)) << "whoever gave it a payload hides it";
}

TEST_F(DialogsTest, MenusShareTheirBackground) {
    Windows().ShowPanelNew(CommonBgPanel);
    // Page 5 is left over from one menu. Opening the shop has to set the shared background back to
    // page 0, or it would show the other menu's picture.
    CommonBgPanel::Instance->SetController(5);
    Windows().ShowPanelNew(ShopPanel);
    EXPECT_EQ(CommonBgPanel::Instance->special->Page(), 0);
}
