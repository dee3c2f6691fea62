#include "app/ui/ShellFixture.h"
#include "app/ui/TweenAnimationManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/common/dialogs/BuyTipPanel.h"
#include "screens/common/dialogs/CommonBgPanel.h"

using enum PanelName;

class DialogsTest : public ShellTest {
protected:
    static std::string Toast() { return Component(TipWindow).Get<ui::Text>("Text_Title").GetText(); }
    static ui::List& Lines() { return Component(GetRewardWindow).Get<ui::List>("List_GetAll"); }
    static ui::Button& Answer(PanelName panel, std::string_view name) {
        return Component(panel).Get<ui::Button>(name);
    }
    int LinesInSight() {
        int count = 0;
        for (const auto& line : Lines().Children())
            count += line->Alpha() > 0 ? 1 : 0;
        return count;
    }
};

// --- Toasts

TEST_F(DialogsTest, TheFirstToastDropsOthersAndLaterOnesAreReplaced) {
    windows().ShowTipWindow("popup_yes");
    windows().ShowTipWindow("popup_no");
    EXPECT_EQ(Toast(), "Yes");
    Run(1);
    const Ref<ui::Transition> show = &Component(TipWindow).Get<ui::Transition>("show");
    Run(show->Length());
    EXPECT_FALSE(IsShown(TipWindow));

    windows().ShowTipWindow("popup_yes");
    Run(1);
    windows().ShowTipWindow("popup_no");
    EXPECT_EQ(Toast(), "No");
    Run(show->Length() - 0.9);
    EXPECT_FALSE(IsShown(TipWindow)) << "the new text has only the time that was left";
}

TEST_F(DialogsTest, ToastsGoOnAfterTheirWindowWasEndedMeanwhile) {
    windows().ShowTipWindow("popup_yes");
    windows().HideAllGameOutPanel({});
    Run(0.1);
    windows().ShowTipWindow("popup_no");
    EXPECT_EQ(Toast(), "No");
}

TEST_F(DialogsTest, AToastCanNameSomethingOrBeSeveral) {
    windows().ShowTipWindow("popup_diamonbuy_desc", "3");
    EXPECT_EQ(Toast(), "Buy it for 3 diamonds?");
    Run(4);
    windows().ShowTipWindow("popup_diamonbuy_desc");
    EXPECT_EQ(Toast(), "Buy it for {0} diamonds?");
    Run(4);
    windows().ShowTipWindowList({"one", "two", "three"});
    const std::size_t before = Component(TipWindow).Children().size();
    Run(1);
    EXPECT_EQ(Component(TipWindow).Children().size(), before + 1);
    Run(1);
    EXPECT_TRUE(IsShown(TipWindow));
    Run(3);
    EXPECT_FALSE(IsShown(TipWindow));
}

// --- Rewards

TEST_F(DialogsTest, RewardsComeOneAfterTheOtherAlsoWhileTheGameStandsStill) {
    struct Listener : Referable {
        std::vector<std::pair<ItemType, int>> changes;
        void Hear(ItemType type, int count) { changes.emplace_back(type, count); }
    } listener;
    EngineNotifications::ItemChanged.Add({&listener, &Listener::Hear});
    world.clock.scale = 0;
    int closed = 0;
    windows().ShowGetRewardWindow({.listGetRewardItems = {{GetRewardType::Item, "Diamond", 20},
                                                          {GetRewardType::Weapon, "102", 1},
                                                          {GetRewardType::LiBao, "7", 1}},
                                   .closeAction = [&] { ++closed; }});
    Run(0.04);
    EXPECT_EQ(LinesInSight(), 1);
    Run(0.16);
    EXPECT_EQ(LinesInSight(), 2);
    Tap({640, 600});
    EXPECT_TRUE(IsShown(GetRewardWindow)) << "the last line does not stand yet";
    Run(1);
    EXPECT_EQ(LinesInSight(), 3);
    EXPECT_EQ(Lines().Cell(0)->Get<ui::Text>("Text_Count").GetText(), "x20");
    Tap({640, 600});
    EXPECT_FALSE(IsShown(GetRewardWindow));
    EXPECT_EQ(closed, 1);

    // The status bar counts up by itself.
    EXPECT_EQ(preferences.GetInt("STOREITEMDiamond"), 20);
    EXPECT_EQ(listener.changes, (std::vector{std::pair{ItemType::Diamond, 0}}));
    EXPECT_TRUE(TweenAnimationManager::Instance()->showitemList.empty()) << "nobody would see them fly";
}

TEST_F(DialogsTest, AnyRewardWindowCanBeClosed) {
    windows().ShowGetRewardWindow({});
    Run(1);
    Tap({640, 600});
    EXPECT_FALSE(IsShown(GetRewardWindow));
    windows().ShowGetRewardWindow({.listGetRewardItems = {{GetRewardType::Weapon, "no such weapon", 1}}});
    Run(1);
    Tap({640, 600});
    EXPECT_FALSE(IsShown(GetRewardWindow));
}

TEST_F(DialogsTest, FullEnergySaysSo) {
    windows().ShowGetRewardWindow(
        {.listGetRewardItems = {{GetRewardType::Item, "Power", 5}}, .fullpowerShow = true});
    Run(1);
    EXPECT_EQ(Lines().Cell(0)->Get<ui::Text>("Text_Count").GetText(), "Full energy");
}

// --- Questions

TEST_F(DialogsTest, TheAnswersOfAQuestionCloseIt) {
    int yes = 0;
    const auto ask = [&] {
        windows().ShowTipPane({.info = "40 diamonds?",
                               .itemInfo = "Heron",
                               .yesAction =
                                   [&] {
                                       ++yes;
                                       windows().HideTipPane();
                                   },
                               .noAction = [&] { windows().HideTipPane(); }});
    };
    ask();
    EXPECT_EQ(Component(BuyTipPanel).Get<ui::Text>("text_info").GetText(), "40 diamonds?");
    Run(1);
    Tap(Answer(BuyTipPanel, "btn_no"));
    EXPECT_FALSE(IsShown(BuyTipPanel));
    ask();
    Tap(Answer(BuyTipPanel, "btn_yes"));
    EXPECT_FALSE(IsShown(BuyTipPanel));
    EXPECT_EQ(yes, 1) << "each question has its own answers";
}

TEST_F(DialogsTest, LettingAnOfferGoClosesIt) {
    for (const auto& [answer, stays] : {std::pair{"btn_yes", true}, std::pair{"btn_no", false}}) {
        windows().ShowPanelNew(GradeWindow);
        windows().ShowPanelNew(MissOutWindow, MissOutWindowItem{.panel = GradeWindow});
        Run(0.5);
        Tap(Answer(MissOutWindow, answer));
        Run(0.5);
        EXPECT_FALSE(IsShown(MissOutWindow)) << answer;
        EXPECT_EQ(IsShown(GradeWindow), stays) << answer;
    }
}

TEST_F(DialogsTest, PayingOffAWaitAsksFirst) {
    int paid = 0;
    windows().ShowSkipTimeWindow({.yesAction = [&] { ++paid; }});
    Run(1);
    Tap(Answer(SkipTimeWindow, "btn_ok"));
    EXPECT_TRUE(IsShown(SkipTimeWindow)) << "the action closes it";
    Tap(Answer(SkipTimeWindow, "btn_close"));
    EXPECT_FALSE(IsShown(SkipTimeWindow));
    EXPECT_EQ(paid, 1);
}

TEST_F(DialogsTest, TheHandShowsTheFirstPurchase) {
    MissionsManager::Instance()->Load(nullptr);
    EXPECT_FALSE(BuyTipPanel::IsFirstPurchase());
    MissionsManager::Instance()->RegisterMainPass("Main_01_05");
    EXPECT_TRUE(BuyTipPanel::IsFirstPurchase());
}

// --- Others

TEST_F(DialogsTest, TheMaskGivesUpAfterTenSecondsOfItsOwn) {
    windows().ShowPanelNew(BuyBgWindow);
    Run(3);
    windows().HidePanelNew(BuyBgWindow);
    Run(5);
    windows().ShowPanelNew(BuyBgWindow);
    Run(9);
    EXPECT_TRUE(IsShown(BuyBgWindow)) << "the time of the first show is void";
    Run(1.5);
    EXPECT_FALSE(IsShown(BuyBgWindow));
    windows().ShowPanelNew(BuyBgWindow, MissOutWindowItem());
    Run(20);
    EXPECT_TRUE(IsShown(BuyBgWindow)) << "whoever gave it a payload hides it";
}

TEST_F(DialogsTest, MenusShareTheirBackground) {
    windows().ShowPanelNew(CommonBgPanel);
    CommonBgPanel::Instance->SetController(5);
    windows().ShowPanelNew(ShopPanel);
    EXPECT_EQ(CommonBgPanel::Instance->special->Page(), 0);
}
