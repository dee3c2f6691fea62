// The status bar, and what flies into it.
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "screens/frontend/status/ZhuangtaiWindow.h"
#include "support/GameTest.h"

namespace {

// Compares the numbers on the status bar with what the player owns while rewards are on their way,
// and tries its pop-up, its buttons and the start of missions. Grant adds a reward and waits until
// its window can be closed; closing it, as Collect does, sends the items flying, and the number
// rolls up when they arrive. The tests therefore read the bar at set times after the close, and
// Flying tells how many items are still in the air.
constexpr PanelName Bar = PanelName::ZhuangtaiWindow, Rewards = PanelName::GetRewardWindow;

class StatusBarTest : public GameTest {
protected:
    StatusBarTest() : GameTest({.save = "1000 coins"}) { Show(Bar); }

    static std::string Coins() { return TextOf(Bar, "com_coins.title"); }
    static std::size_t Flying() { return Child<ui::Group>(Bar, "sky").Children().size(); }
    /// Until the window of rewards can be closed.
    void Grant(std::string_view reward) {
        // The window stays open afterwards, so a test can read the bar before anything flies.
        ItemManager::Instance()->AddAllReward(reward, true);
        Wait("the last line", [&] { return CanTap(Rewards, "btn_close"); });
    }
    void Collect(std::string_view reward) {
        Grant(reward);
        Tap(Rewards, "btn_close");
    }
};

TEST_F(StatusBarTest, WonCoinsAreHeldBackUntilTheyArrive) {
    Grant("Item_Coin_17450");
    EXPECT_EQ(Coins(), "1000");
    Tap(Rewards, "btn_close");
    // After 0.4 seconds the coins still fly and the number stands; at 0.9 it rolls; at 1.9 it has
    // reached 1000 + 17450 = 18450.
    Run(0.4);
    EXPECT_TRUE(Flying() > 0 && TweenAnimationManager::Instance()->showitemList.empty());
    EXPECT_EQ(Coins(), "1000");
    Run(0.5);
    EXPECT_TRUE(Coins() != "1000" && Coins() != "18450") << "it rolls";
    Run(1);
    EXPECT_EQ(Coins(), "18450");
    EXPECT_TRUE(Flying() == 0 && Preferences::Current().GetInt("STOREITEMCoin") == 0);
}

TEST_F(StatusBarTest, WhateverInterruptsARollItEndsOnWhatIsOwned) {
    const std::tuple<const char*, std::function<void()>, const char*> cases[]{
        {"second reward", [&] { Collect("Item_Coin_30"); }, "1530"},
        {"purchase", [] { ItemManager::Instance()->Cost(ItemType::Coin, 1400); }, "100"},
        {"hidden",
         [&] {
             // With the bar hidden nothing can fly, so it must show the full sum as soon as it is
             // back.
             Windows().HidePanelNew(Bar);
             Collect("Item_Coin_30");
             Show(Bar);
             EXPECT_TRUE(Coins() == "1530" && Flying() == 0);
         },
         "1530"},
        {"shown anew",
         [&] {
             Grant("Item_Coin_30");
             // Showing the bar between reward and close already settles the number, so the close
             // sends nothing flying.
             Show(Bar);
             Tap(Rewards, "btn_close");
             EXPECT_EQ(Flying(), 0u);
         },
         "1530"}};
    for (const auto& [what, interrupt, atLast] : cases) {
        // Each case starts again from 1000 coins: 1000 + 500 + 30 gives 1530, and 1500 - 1400
        // gives 100.
        Give("1000 coins");
        Collect("Item_Coin_500");
        Run(0.8);
        interrupt();
        Run(2);
        EXPECT_EQ(Coins(), atLast) << what;
    }
}

TEST_F(StatusBarTest, EnergyThatDoesNotFitLowersNoNumber) {
    Give("45 energy");
    RunFrames();
    Grant("Item_Power_20");
    // Of the 20 only 5 fit, as the energy ends at 50. Holding back all 20 would show 30 here, less
    // than the player had before.
    EXPECT_EQ(TextOf(Bar, "com_energy.title"), "45/12");
    Tap(Rewards, "btn_close");
    Run(2);
    EXPECT_EQ(TextOf(Bar, "com_energy.title"), "50/12");
}

TEST_F(StatusBarTest, ThePopUpOfEnergyCountsDown) {
    Give("3 energy");
    Tap(Bar, "com_energy.btn_info");
    const std::string before = TextOf(Bar, "text_energyTime");
    // A little over a second, so that the countdown has moved on by at least one step.
    Run(1.1);
    EXPECT_TRUE(Sees(Bar, "text_energyTime") && TextOf(Bar, "text_energyTime") < before);
    EXPECT_EQ(TextOf(Bar, "text_ticketTime"), "Full");
    Tap(Bar, "com_tokens.btn_info");
    EXPECT_TRUE(TextOf(Bar, "text_name") == "Tokens" && !Sees(Bar, "timers"));
    // A press on the pop-up itself keeps it open.
    TapAt(Child(Bar, "popup"));
    EXPECT_TRUE(Sees(Bar, "popup"));
    TapAt({100, 600});
    EXPECT_FALSE(Sees(Bar, "popup")) << "any press beside the bar ends it";
    Tap(Bar, "com_tokens.btn_info");
    Show(PanelName::ActivityPanel);
    RunFrames(2);
    EXPECT_FALSE(Sees(Bar, "popup")) << "it went with its page";
}

TEST_F(StatusBarTest, ItsButtonsLeadToTheMailAndTheShop) {
    for (const auto& [button, window] :
         {std::pair("btn_mail", PanelName::MailWindows), {"com_coins.btn_shop", PanelName::ShopPanel}}) {
        Tap(Bar, button);
        EXPECT_TRUE(Sees(window));
        // Closed again, so that the window does not cover the bar for the next button.
        Windows().HidePanelNew(window, {}, true);
    }
}

TEST_F(StatusBarTest, EachStartOfAMissionRunsOnce) {
    int starts = 0;
    const auto start = [&] { ZhuangtaiWindow::StartMissionOpen([&] { ++starts; }); };
    start();
    Run(0.1);
    EXPECT_TRUE(starts == 0 && Child(Bar, "n55").Alpha() > 0);
    start();
    // Two starts are still waiting when the bar goes; hiding it must not lose them.
    Windows().HidePanelNew(Bar);
    start();
    EXPECT_EQ(starts, 1) << "without a bar at once";
    Run(1);
    // The two waiting starts have now run as well, once each. They count in a local variable, so
    // they must finish before the test ends.
    EXPECT_EQ(starts, 3);
    EXPECT_EQ(Child(Bar, "n55").Alpha(), 0);
}

} // namespace
