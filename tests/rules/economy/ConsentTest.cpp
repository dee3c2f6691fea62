/*
 * Plays a buyer at the real windows and checks when the question about spending diamonds appears
 * and what an answer costs. One helper buys patiently and says yes, the other taps one spot
 * blindly, as an impatient person would. The diamond balance is the proof in most tests: it tells
 * how many purchases went through before, during and after the question. Prices in the sums are
 * written out level by level, so a changed price table shows up here.
 */
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/gear/EquipmentUpgradeWinow.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"
#include "support/GameTest.h"

namespace {

class ConsentTest : public GameTest {
protected:
    static constexpr PanelName Question = PanelName::PvpShopBuyTipWindow;

    ConsentTest() { TestNeed::Instance()->noGuid = true; }

    /// As somebody does who wants all of it. Answers how often he was asked.
    int Buy(PanelName window, std::string_view button, int times, double pace) {
        // The pace is split in two: the question gets the first half to appear, the reward window
        // the second. Both are closed before the next round, since either could cover the button.
        int questions = 0;
        for (int i = 0; i < times; ++i) {
            Wait("the button", [&] { return CanTap(window, button); });
            TapAt(Child(window, button));
            Run(pace / 2);
            if (Sees(Question)) {
                ++questions;
                Tap(Question, "btn_yes");
                AwaitGone(Question);
            }
            Run(pace / 2);
            if (Sees(PanelName::GetRewardWindow)) {
                Press("Escape");
                AwaitGone(PanelName::GetRewardWindow);
            }
        }
        return questions;
    }
    /// Presses there, and goes on every 0.8 s to hurry along what comes of it.
    void Hurry(PanelName window, std::string_view button) {
        Wait("the button", [&] { return CanTap(window, button); });
        // The spot is measured once and then tapped 15 times over 12 seconds, so later taps land
        // on whatever window lies there by then.
        const glm::vec2 place = Child(window, button).InRoot().Middle();
        for (int press = 0; press < 15; ++press) {
            TapAt(place);
            Run(0.8);
        }
    }
};

TEST_F(ConsentTest, WhoBuysOneAfterTheOtherIsAskedOnceOrNever) {
    Give("passed up to 4-12, 9000 diamonds, 90000 of Token, owns gear 102");
    const EquipmentManager& gear = *EquipmentManager::Instance();
    Show(PanelName::EquipmentUpgradeWinow, EqupmentItem{.id = "102"});
    // Ten levels, of which the first five take no diamonds. The others cost 1 to 5, so 15 are
    // spent, and the question comes with the first of them.
    EXPECT_EQ(Buy(PanelName::EquipmentUpgradeWinow, "btn_upgrade", 10, 1.5), 1) << "when it takes the first";
    EXPECT_EQ(gear.GetDataLevel("102"), 10);
    EXPECT_EQ(Count(ItemType::Diamond), 9000 - 1 - 2 - 3 - 4 - 5);

    Tap(PanelName::EquipmentUpgradeWinow, "btn_close");
    Show(PanelName::ShopPanel, ShopPanelItem{3});
    EXPECT_EQ(Buy(PanelName::ShopPanel, "list_coin[0].btn_buy", 10, 1), 0);
    EXPECT_EQ(Count(ItemType::Diamond), 8985 - 10 * 20);
}

TEST_F(ConsentTest, WhoRaisesAPartToItsBestIsAskedOnce) {
    Give("passed up to 4-12, 9000 diamonds, holds weapon 110");
    Show(PanelName::ShengjiPanel);
    // Five levels for each part, at different speeds, so the single question does not depend on
    // how quickly the buyer taps. The parts cost 141, 111 and 71 diamonds.
    for (const auto& [part, pace] :
         {std::pair("btn_ammo", 0.8), std::pair("btn_body", 1.0), std::pair("btn_scope", 2.0)}) {
        Tap(PanelName::ShengjiPanel, part);
        EXPECT_EQ(Buy(PanelName::ShengjiPanel, "btn_upgrade_diam", 5, pace), 1) << part;
    }
    EXPECT_EQ(Count(ItemType::Diamond),
              9000 - (7 + 14 + 24 + 38 + 58) - (6 + 11 + 19 + 30 + 45) - (4 + 7 + 12 + 19 + 29));
}

TEST_F(ConsentTest, WhoRaisesOneRifleHasSaidNothingAboutTheNext) {
    Give("passed up to 4-12, 9000 diamonds, owns weapon 102, holds weapon 110");
    for (const char* rifle : {"110", "102"}) {
        Show(PanelName::ShengjiPanel, ShengjiPanelItem{.weaponID = rifle, .part = ComponentCategory::ammo});
        // Two levels for each rifle: the second goes through on the first yes, but the other rifle
        // asks again.
        EXPECT_EQ(Buy(PanelName::ShengjiPanel, "btn_upgrade_diam", 2, 0.8), 1) << rifle;
    }
}

TEST_F(ConsentTest, WhoOnlyHurriesABoxAlongIsAskedBeforeTheNext) {
    Give("900 diamonds");
    Show(PanelName::CommonBoxPanel);
    Tap(PanelName::CommonBoxPanel, "boxes.btn_one");
    Hurry(PanelName::SupplyBoxOpenPanel, "btn_open");
    EXPECT_TRUE(Sees(Question));
    // Two boxes at 160 are paid, which leaves 580, and the question stands before a third.
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 2 * 160);
}

TEST_F(ConsentTest, WhoClicksRewardsAwayIsAskedBeforeHeBuysMoreAndThenNoMore) {
    Give("9000 diamonds");
    Show(PanelName::ShopPanel, ShopPanelItem{3});
    Hurry(PanelName::ShopPanel, "list_coin[0].btn_buy");
    ASSERT_TRUE(Sees(Question));
    // Of 15 presses just one bought something. The rest closed rewards or met the question, and
    // none of them counted as a yes.
    EXPECT_EQ(Count(ItemType::Diamond), 9000 - 20);
    Tap(Question, "btn_yes");
    Tap(PanelName::GetRewardWindow, "btn_close");
    Hurry(PanelName::ShopPanel, "list_coin[0].btn_buy");
    EXPECT_FALSE(Sees(Question));
    // More than four purchases in all: one before the question, one by the yes and at least three
    // by this round. The exact number depends on how the presses fall between the reward windows.
    EXPECT_LT(Count(ItemType::Diamond), 9000 - 4 * 20);
}

TEST_F(ConsentTest, AYesIsForThePriceThatItWasAskedAbout) {
    Give("900 diamonds");
    Show(PanelName::JackPotWindow);
    Hurry(PanelName::JackPotWindow, "btn_cost");
    ASSERT_TRUE(Sees(Question));
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 25);
    // The price rises while the question for 25 is still open. The first yes must then pay nothing
    // and show the new price; a second yes pays the 40.
    QVSDKManager::Instance()->JackpotCostNum = 40; // it has gone up meanwhile
    Tap(Question, "btn_yes");
    Run(1);
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 25);
    EXPECT_NE(TextOf(Question, "text_info").find("40"), std::string::npos);
    Tap(Question, "btn_yes");
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 25 - 40);
}

TEST_F(ConsentTest, ADearerPriceInTheSamePlaceAsksAndANoCostsNothing) {
    Give("passed up to 4-12, 900 diamonds, holds weapon 110");
    Show(PanelName::ShengjiPanel, ShengjiPanelItem{.part = ComponentCategory::ammo});
    const glm::vec2 upgrade = Child(PanelName::ShengjiPanel, "btn_upgrade_diam").InRoot().Middle();
    Run(1);
    // The taps jump 14 to either side of the middle but still hit the button, so small movements
    // of the hand do not pass for a new decision.
    for (const float aside : {-14.f, 14.f, -14.f, 14.f}) {
        TapAt(upgrade + glm::vec2(aside, 0));
        Run(0.8);
    }
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 7) << "the next level costs 14";
    EXPECT_EQ(TextOf(Question, "text_item"), "Ammo");
    Tap(Question, "btn_no");
    AwaitGone(Question);
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 7);
    // After a no, a fresh tap on the button pays the 14 without another question.
    TapAt(upgrade);
    EXPECT_EQ(Count(ItemType::Diamond), 900 - 7 - 14) << "he has come back for it";
}

TEST_F(ConsentTest, WithTheKeysAloneAYesPaysOnceAndEnterByItselfNothing) {
    Give("passed up to 4-12, 900 diamonds, 9000 of Token, owns gear 102");
    Show(PanelName::EquipmentUpgradeWinow, EqupmentItem{.id = "102"});
    // Buys until the question appears. The limit of nine ends the loop if it never does, and the
    // assertion below then reports it.
    for (int bought = 0; bought < 9 && !Sees(Question); ++bought) {
        Tap(PanelName::EquipmentUpgradeWinow, "btn_upgrade");
        Run(1);
    }
    ASSERT_TRUE(Sees(Question));
    const int before = Count(ItemType::Diamond);
    // Return by itself must not choose yes. The Right key has to move there first, and the pair
    // then pays exactly 1 diamond.
    Press("Return");
    Run(1);
    EXPECT_EQ(Count(ItemType::Diamond), before);
    Press("Right");
    Press("Return");
    Run(1);
    EXPECT_FALSE(Sees(Question));
    EXPECT_EQ(before - Count(ItemType::Diamond), 1);
}

TEST_F(ConsentTest, AYesInTheShopIsEnoughHoweverHastyItWas) {
    Give("passed up to 4-12, 200 diamonds");
    Show(PanelName::ShopPanel);
    Tap(PanelName::ShopPanel, "list_daily[3].btn_buy");
    Wait("the question", [] { return Sees(Question); });
    // Both taps go to the yes button. The one after 0.3 seconds is ignored, and the later one must
    // be enough to pay the 152 once, leaving 48.
    for (const double pause : {0.3, 0.8}) { // the first one comes too early
        Run(pause);
        TapAt(Child(Question, "btn_yes"));
    }
    AwaitGone(Question);
    EXPECT_EQ(Count(ItemType::Diamond), 200 - 152);
}

} // namespace
