/*
 * Buys in the candy shop and checks the purse, the saved record and the order of the list
 * together. BuyAt works by the place an entry has on the screen, and that order changes: a sold
 * entry goes to the end, and one that is paid but still lacks its choice moves behind the featured
 * ones. A place therefore stands for different entries in the course of a test, and Order tells
 * which. Restarts in between show that what was paid is kept and handed over once.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/Ui.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/shop/SugarShopMgr.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

class CandyShopTest : public GameTest {
protected:
    CandyShopTest() : GameTest({.save = "passed up to 1-14, 0 coins"}) {}

    static SugarShopMgr& Shop() { return *SugarShopMgr::Instance(); }
    static int Candies() { return Count(ItemType::Candy); }
    // Joins the ids in the order shown, with a space after each one, so the expected strings end
    // in a space too.
    static std::string Order() {
        std::string ids;
        for (const SugarShopEntity* entry : Shop().Shoplist())
            ids += entry->id + " ";
        return ids;
    }
    // The place counts from 0 in the current order of the list. Yes is tapped twice, so each
    // purchase in these tests also checks that it is paid once.
    void BuyAt(int place) {
        Tap(SugarShopPanel, "com_shoplist[" + std::to_string(place) + "].btn_buy");
        Tap(SugarShopBuyTipWindow, "btn_yes", 2);
        AwaitGone(SugarShopBuyTipWindow);
    }
    void TakeReward() {
        Tap(GetRewardWindow, "btn_close");
        AwaitGone(GetRewardWindow);
    }
};

TEST_F(CandyShopTest, APieceThatIsPaidWaitsForItsChoiceAndComesOnce) {
    // The third piece of the suit; it matches list_equip[2], which is chosen further down.
    const std::string piece = EquipmentManager::Instance()->GetSuitList("12")[2]->id;
    Give("899 of Candy");
    Show(SugarShopPanel);
    Tap(SugarShopPanel, "com_shoplist[0].btn_buy");
    EXPECT_FALSE(Sees(SugarShopBuyTipWindow)) << "one too few";

    Give("2500 of Candy");
    BuyAt(0);
    Run(0.3);
    EXPECT_FALSE(CanTap(EquipChooseWindow, "btn_claim")) << "nothing is chosen";
    // Escape puts the choice off without giving the candy back.
    Press("Escape");
    AwaitGone(EquipChooseWindow);

    Restart();
    // 2500 - 900: the price is gone although no piece has been chosen yet.
    EXPECT_EQ(Candies(), 1600);
    EXPECT_EQ(Order(), "2 10 11 1 3 4 5 6 7 8 9 12 ");
    Show(SugarShopPanel);
    // Entry 1 has moved to place 3, and there it offers to make the choice that is still open.
    Tap(SugarShopPanel, "com_shoplist[3].btn_exchange");
    Tap(EquipChooseWindow, "list_equip[0]");
    // The later choice replaces the earlier one; the piece checked below is this one.
    Tap(EquipChooseWindow, "list_equip[2]");
    Tap(EquipChooseWindow, "btn_claim", 2);
    const int tokens = Count(ItemType::Token);

    Restart(); // with the reward still on the screen
    EXPECT_TRUE(EquipmentManager::Instance()->CheckEquipmentIsUnlock(piece));
    // 12 is the number of the suit, and it must not be taken for that of a piece.
    EXPECT_FALSE(EquipmentManager::Instance()->CheckEquipmentIsUnlock("12"));
    // Tokens are paid for a piece one already has. None after two taps on claim means that the
    // second did not hand the piece over again.
    EXPECT_EQ(tokens, 0);
    EXPECT_EQ(Order(), "2 10 11 3 4 5 6 7 8 9 12 1 ");
    Show(SugarShopPanel);
    EXPECT_TRUE(Sees(SugarShopPanel, "com_shoplist[11].text_nomore"));

    // Place 0 now holds entry 2, which offers the same suit, so the same piece can be chosen a
    // second time.
    BuyAt(0);
    Tap(EquipChooseWindow, "list_equip[2]");
    Tap(EquipChooseWindow, "btn_claim");
    EXPECT_GT(Count(ItemType::Token), 0) << "he had that one";
    EXPECT_TRUE(Shop().CheckGet("2"));
}

TEST_F(CandyShopTest, APriceStepsUpUntilTheEntryIsSoldOut) {
    Give("5000 of Candy");
    Show(SugarShopPanel);
    for (const char* price : {"250", "350", "500", "700"}) {
        // Entry 4 stays at place 5 while it can still be bought, and its label has to show the
        // next price after each purchase.
        EXPECT_EQ(TextOf(SugarShopPanel, "com_shoplist[5].btn_buy"), price);
        BuyAt(5);
        TakeReward();
    }
    // 250 + 350 + 500 + 700 = 1800, and 5000 - 1800 = 3200.
    EXPECT_EQ(Candies(), 3200);
    EXPECT_EQ(Count(ItemType::LuxuryBox), 4);
    EXPECT_EQ(Order(), "1 2 10 11 3 5 6 7 8 9 12 4 ");
    EXPECT_EQ(Child<ui::List>(SugarShopPanel, "com_shoplist").Count(), 12);
}

TEST_F(CandyShopTest, AWholeSuitIsBoughtAtOnce) {
    Give("12000 of Candy");
    Show(SugarShopPanel);
    // Place 11 is the last of the twelve. The entry is already at the end, so it is found at the
    // same place once it is sold.
    BuyAt(11);
    TakeReward();
    for (const EquipmentEntity* piece : EquipmentManager::Instance()->GetSuitList("13"))
        EXPECT_TRUE(EquipmentManager::Instance()->CheckEquipmentIsUnlock(piece->id)) << piece->id;
    EXPECT_TRUE(Sees(SugarShopPanel, "com_shoplist[11].text_nomore"));
}

TEST_F(CandyShopTest, WhatThePlayerOwnsIsSold) {
    Give("2400 of Candy, owns weapon 208");
    const SugarShopEntity& waxwing = *ConfigManager::Instance()->lstSugarShopEntity.Find("3");
    // Tried without the window first: owning the weapon is enough for a refusal, and the price
    // that is handed in must not be taken.
    EXPECT_FALSE(Shop().Buy(waxwing, 2400));
    EXPECT_EQ(Candies(), 2400);
    Show(SugarShopPanel);
    EXPECT_EQ(Order(), "1 2 10 11 4 5 6 7 8 9 12 3 ");
    EXPECT_EQ(TextOf(SugarShopPanel, "com_shoplist[11].text_nomore"), "Sold");
    EXPECT_FALSE(Sees(SugarShopPanel, "com_shoplist[11].btn_buy"));
    EXPECT_FALSE(Sees(SugarShopPanel, "com_shoplist[11].left"));
}

TEST_F(CandyShopTest, AnOldRecordGainsNewEntriesAndKeepsLostOnes) {
    const SugarShopDatas old{{{"77", 2, false}, {"5", 3, false}}};
    Shop().Load(&old);
    Restart();
    const auto entries = Shop().Save().sugarDataslist;
    // The record knows 2 entries, of which 77 is not in the table. The table's 12 and this one
    // make 13, so 11 were added and the lost one was kept at its place.
    EXPECT_EQ(entries.size(), 13u);
    EXPECT_EQ(entries[0].id, "77");
    EXPECT_EQ(Shop().GetLastTime(*ConfigManager::Instance()->lstSugarShopEntity.Find("5")), "5");
}

TEST_F(CandyShopTest, TheExchangeIsPutOffByEscapeAndPaysOnce) {
    Give("23 of Candy");
    Show(SugarSwitchWindow);
    Run(0.3);
    Press("Return");
    Press("Escape");
    AwaitGone(SugarSwitchWindow);
    // Neither key has exchanged anything: Enter does not claim, and Escape leaves the candy for
    // later.
    EXPECT_EQ(Candies(), 23);

    Show(SugarSwitchWindow);
    EXPECT_EQ(TextOf(SugarSwitchWindow, "text_awardnumber"), "4");
    Tap(SugarSwitchWindow, "btn_claim", 2);
    // All 23 go at once for the 4 coins announced, and the second tap on claim adds nothing.
    EXPECT_EQ(Candies(), 0);
    EXPECT_EQ(Count(ItemType::Coin), 4);
}

} // namespace
