// From the wall of events into the garage, onto the road, and back.
#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "host/HostService.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

// TurnTo and IsOn go by what the panel shows, while Owns asks the car rules directly, so a test
// can check that the screen and the stored state agree.
class GarageTest : public GameTest {
protected:
    void OpenGarage(const std::string& save) {
        Give("passed up to 1-6, passed Racing_01_01");
        Give(save);
        Show(RacingGaragePanel);
    }
    /// By the keys.
    void TurnTo(const std::string& name, const char* key = "Right") {
        // The name is read before each press, so a car that already stands there needs none. Five
        // presses at most, each with 0.4 s to settle, keep a wrong name from looping forever.
        for (int i = 0; i < 5 && TextOf(RacingGaragePanel, "text_carname") != name; ++i) {
            Press(key);
            Run(0.4);
        }
        // A failed ASSERT leaves only this helper, not the test that called it.
        ASSERT_EQ(TextOf(RacingGaragePanel, "text_carname"), name);
    }
    static bool IsOn(const char* page) { return IsOnPage(RacingGaragePanel, "carState", page); }
    static bool Owns(const char* car) { return RacingCarMgr::Instance()->CheckCarUnlock(car); }
};

TEST_F(GarageTest, TheFirstRaceOpensItAndATugIsBoughtDrivenAndWrecked) {
    Give("passed up to 1-6, 130000 coins, 1 of Ticket");
    Show(ActivityPanel);
    EXPECT_FALSE(RacingMgr::Instance()->CheckPass("Racing_01_01"));
    EXPECT_EQ(TextOf(ActivityPanel, "list_mode[3].text_tip"), "Opens after the first extra mission");
    Give("passed Racing_01_01");
    Show(ActivityPanel);
    // The condition itself presses Return, so tips that follow one another are closed in turn
    // until the entry can be tapped.
    Wait("the tips to go", [this] {
        if (Sees(GameTipWindow))
            Press("Return");
        return !Sees(GameTipWindow) && CanTap(ActivityPanel, "list_mode[1]");
    });
    Tap(ActivityPanel, "list_mode[1]");
    Tap(ActivityPanel, "btn_play");
    AwaitWindow(RacingGaragePanel);
    EXPECT_TRUE(IsOn("owned"));

    TurnTo("Harbour Tug");
    EXPECT_TRUE(IsOn("coins"));
    EXPECT_EQ(TextOf(RacingGaragePanel, "btn_coinCost.price.title"), "120000");
    Tap(RacingGaragePanel, "btn_coinCost", 2);
    // 130000 coins less the price of 120000 leave 10000, so the car was paid for exactly once.
    EXPECT_EQ(Count(ItemType::Coin), 10000);
    EXPECT_TRUE(Owns("103"));
    AwaitWindow(GetRewardWindow);
    Wait("the rewards to go", [this] {
        Press("Return");
        return !Sees(GetRewardWindow);
    });
    // Buying leaves the ticket alone; it is the drive below that takes it.
    EXPECT_EQ(Count(ItemType::Ticket), 1);
    EXPECT_EQ(RacingCarMgr::Instance()->curCarID, "103") << "who buys a car drives it";
    Tap(RacingGaragePanel, "btn_drive", 2);
    EXPECT_EQ(Count(ItemType::Ticket), 0);
    AwaitFight();
    RacingCtrl& race = *RacingCtrl::Instance;
    EXPECT_TRUE(race.infinite);
    EXPECT_EQ(race.carCtrl->maxHp, 190);
    // Set by hand to make the result predictable: 3218 shows as 2.00 miles at about 1609 metres a
    // mile, and the score of 1609 is half of 3218.
    race.maxDis = 3218;
    const int tokens = Count(ItemType::Token);
    // 1000 is far above the 190 that the car has, so one hit ends a race that is otherwise
    // infinite.
    race.carCtrl->OnHurt(1000, RacingCarCtrl::HurtType::Zombie);
    AwaitWindow(AgentSuccessWindow);
    EXPECT_EQ(TextOf(AgentSuccessWindow, "text_miles"), "2.00");
    EXPECT_EQ(TextOf(AgentSuccessWindow, "text_score"), "1609");
    EXPECT_EQ(TextOf(AgentSuccessWindow, "list_reward[0].title"), "×260");
    EXPECT_EQ(Count(ItemType::Token), tokens + 260);
    Tap(AgentSuccessWindow, "btn_next", 2);
    AwaitWindow(ActivityPanel);
}

TEST_F(GarageTest, WithoutATicketNothingIsSpent) {
    OpenGarage("0 of Ticket");
    Run(1);
    Tap(RacingGaragePanel, "btn_drive");
    AwaitWindow(TicketWindow);
    Run(1);
    EXPECT_FALSE(LoadingSceneManager::IsLoading());
    Press("Escape");
    AwaitGone(TicketWindow);
    Press("Escape");
    AwaitWindow(HomePanel);
}

TEST_F(GarageTest, EachCarSaysHowItIsHad) {
    OpenGarage("599 diamonds, 9 of Ticket, 9000000 coins");
    Run(1);
    TurnTo("Snow Plough", "Left");
    EXPECT_TRUE(IsOn("coins"));
    TurnTo("Wedding Car", "Left");
    EXPECT_TRUE(IsOn("diamonds"));
    // 599 diamonds are not enough for this car: purse and page must both stay as they were.
    Tap(RacingGaragePanel, "btn_diamCost");
    EXPECT_EQ(Count(ItemType::Diamond), 599);
    EXPECT_TRUE(IsOn("diamonds"));
    TurnTo("Post Trike", "Left");
    EXPECT_TRUE(IsOn("gift"));
    for (const char* button : {"btn_coinCost", "btn_diamCost", "btn_drive"})
        EXPECT_FALSE(Sees(RacingGaragePanel, button)) << button;
    EXPECT_EQ(TextOf(RacingGaragePanel, "bar_Durability.text_title"), "[size=25]130[/size]");
    EXPECT_EQ(TextOf(RacingGaragePanel, "bar_NOS.text_title"), "[size=25]3[/size]s");
    for (int i = 0; i < 6; ++i) {
        Press("Return");
        Run(0.4);
    }
    EXPECT_EQ(Count(ItemType::Ticket), 9) << "Enter spends nothing";
    EXPECT_EQ(Count(ItemType::Coin), 9000000);
}

TEST_F(GarageTest, HeDrivesTheCarThatHeLeavesStandingThere) {
    Give("got Car_103_1");
    EXPECT_EQ(RacingCarMgr::Instance()->curCarID, "103") << "a gift, too";
    Give("got Car_102_1");
    EXPECT_EQ(RacingCarMgr::Instance()->curCarID, "103") << "but not a worse one";
    OpenGarage("");
    Run(1);
    // The order matters. Leaving with the Bread Van makes it the current car; leaving with the
    // Snow Plough, which has not been bought here, must keep 101. Begun with the plough, the
    // expected answer would still be 103.
    for (const auto& [shown, driven] : {std::pair("Bread Van", "101"), {"Snow Plough", "101"}}) {
        TurnTo(shown, "Left");
        Press("Escape");
        AwaitWindow(HomePanel);
        EXPECT_EQ(RacingCarMgr::Instance()->curCarID, driven) << shown;
        Show(RacingGaragePanel);
        Run(1);
    }
}

TEST_F(GarageTest, TheBoardOfTheSeasonHoldsOverTheStoredScore) {
    RacingMgr::UploadScore(700);
    Run(2);
    RacingMgr::Instance()->UpdateBestScore(900);
    // Offline, the garage has only the stored 900 to go by. Once the connection is back, reopening
    // it replaces 900 by the 700 uploaded earlier, though that is lower.
    HostService::Start().haveInternet = false;
    OpenGarage("");
    Run(3);
    EXPECT_EQ(RacingMgr::Instance()->bestScore, 900);
    HostService::Start().haveInternet = true;
    Press("Escape");
    AwaitWindow(HomePanel);
    Show(RacingGaragePanel);
    Run(3);
    EXPECT_EQ(RacingMgr::Instance()->bestScore, 700);
}

} // namespace
