/*
 * Checks the stored item counts, the prices paid from them, the reward codes that raise them and
 * the energy that returns with time. The tests change counts through Purse() and mostly read them
 * back with Count. A reward list is granted piece by piece, with owned pieces exchanged for their
 * worth. Restart closes and reopens the game, which shows whether counts were saved and time away
 * was counted.
 */
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/RefillTimer.h"
#include "support/GameTest.h"

using enum ItemType;
using Items = GameTest;
using Rewards = GameTest;

static ItemManager& Purse() { return *ItemManager::Instance(); }

TEST_F(Items, ANewPlayerHasWhatTheTableSays) {
    for (const ItemEntity& row : ConfigManager::Instance()->lstItemEntity)
        EXPECT_EQ(Count(*MemberOf<ItemType>(row.id)), row.initCount) << row.id;
    EXPECT_EQ(Count(None), -1);
}

TEST_F(Items, CountsStayWithinTheirLimits) {
    struct Case {
        ItemType type;
        int before, change, after;
    };
    // Power ends at 50, so 48 + 5 gives 50, and 10 - 20 coins end at 0. In the fourth case a plain
    // int sum would overflow before it could be cut to 99,999,999.
    for (const auto& [type, before, change, after] :
         {Case{Power, 48, 5, 50}, Case{Power, 10, 100, 50}, Case{Coin, 10, -20, 0},
          Case{Coin, 99'999'990, 2'147'483'647, 99'999'999}, Case{None, -1, 5, -1}}) {
        Purse().SetItem(type, before);
        Purse().AddItem(type, change);
        EXPECT_EQ(Count(type), after);
    }
}

TEST_F(Items, WhoListensToAChangeFindsItSaved) {
    struct Listener : Referable {
        std::string heard;
        void Changed(ItemType type, int count) {
            heard += std::string(NameOf(type)) + std::to_string(count);
            // This runs inside AddItem, so the count has to be stored before the listeners are
            // called.
            EXPECT_EQ(Purse().GetItem(type), count);
        }
    } listener;
    EngineNotifications::ItemChanged.Add({&listener, &Listener::Changed});
    Purse().AddItem(Coin, 70);
    EXPECT_EQ(listener.heard, "Coin70");
    Restart();
    EXPECT_EQ(Count(Coin), 70);
}

TEST_F(Items, APriceIsPaidInFullOrNotAtAll) {
    Purse().SetItem(Coin, 100);
    Purse().SetItem(Diamond, 5);
    std::string done;
    // Reads the coins during the callback, which shows that the price is taken before bought runs.
    const auto bought = [&] { done += "bought " + std::to_string(Count(Coin)) + " "; };
    const auto refused = [&] { done += "refused "; };
    EXPECT_FALSE(Purse().Cost(Coin, 101, bought, refused));
    // The 50 coins are there but the sixth diamond is not. The coins must stay, or the purchase
    // below could not leave 50.
    EXPECT_FALSE(Purse().CostTwo(Coin, Diamond, 50, 6, CostType::None, bought, refused));
    // A price in None is refused even at zero, whereas 0 coins are accepted further down.
    EXPECT_FALSE(Purse().Cost(None, 0, bought, refused));
    EXPECT_TRUE(Purse().CostTwo(Coin, Diamond, 50, 5, CostType::None, bought, refused));
    EXPECT_TRUE(Purse().Cost(Coin, 50, bought, refused));
    EXPECT_TRUE(Purse().Cost(Coin, 0));
    EXPECT_EQ(done, "refused refused refused bought 50 bought 0 ");
    EXPECT_EQ(Count(Diamond), 0);
}

TEST_F(Rewards, GrantEveryPieceAndSkipWhatIsBroken) {
    const int diamonds = Count(Diamond);
    const LogWatch log;
    // The 55000 coins stand last, so they arrive only if the broken codes before them do not stop
    // the list.
    Purse().AddAllReward("Item_Diamond_550,Item_Money_3,Nonsense,Item_Coin_5x,Weapon_101_5,Weapon_0_1,"
                         "Car_102_1,Item_Coin_55000");
    EXPECT_EQ(Count(Diamond), diamonds + 550);
    EXPECT_EQ(Count(Coin), 55000);
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("101"));
    for (const char* broken : {"Item_Money_3", "Nonsense", "Item_Coin_5x", "Weapon_0_1"})
        EXPECT_TRUE(log.Has(broken));
}

TEST_F(Rewards, AnOwnedWeaponComesAsMoneyAndTheRestAsItIs) {
    WeaponManager::Instance()->UnlockWeapon("101");
    const GetRewardItem worth = WeaponManager::Instance()->ReturnWeaponPrice("101");
    const ItemType currency = *MemberOf<ItemType>(worth.id);
    const int before = Count(currency);
    Purse().AddAllReward("Weapon_101_1,Item_Token_300,Item_Candy_4");
    EXPECT_EQ(Count(currency), before + worth.getCount);
    EXPECT_EQ(Count(Token), 300);
    EXPECT_EQ(Count(Candy), 4);
}

TEST_F(Rewards, WhatIsOwnedComesAsItsWorthWhereverItStands) {
    Give("owns gear 3, owns weapon 101");
    struct Case {
        const char *code, *came;
    };
    // The cases build on each other, as each code is granted after its check: gear 6 is new in the
    // fourth case and owned in the fifth. A list also counts what stands earlier in it, so the
    // second Weapon_110_1 becomes coins.
    for (const auto& [code, came] : {Case{"Equipment_3_1", "Item_Token_2000"},
                                     {"Item_Coin_5,Weapon_101_1", "Item_Coin_5,Item_Coin_360"},
                                     {"Weapon_110_1,Weapon_110_1", "Weapon_110_1,Item_Coin_3600"},
                                     {"Equipment_6_1", "Equipment_6_1"},
                                     {"Equipment_6_1", "Item_Diamond_500"}}) {
        EXPECT_EQ(Exchange::Of(code).rewards, RewardList(came));
        Purse().AddAllReward(code);
    }
    EXPECT_EQ(Count(Token), 2000);
}

TEST_F(Rewards, OneSentenceTellsOfAllThatIsOwned) {
    Give("owns gear 1, owns gear 3, owns gear 4, owns gear 6");
    // Pieces are grouped by the currency they turn into, so gear 6 gets a sentence of its own.
    // Gear 3 is worth 2000 tokens, which leaves 700 for gear 1 and 4 together.
    EXPECT_EQ(Exchange::Of("Equipment_1_1,Equipment_6_1,Equipment_3_1,Equipment_4_1").description,
              "You own Office Hat, Surveyor Hat, Sunday Sailor Hat already. Here are 2700 Tokens instead.\n"
              "You own Night Clerk Hat already. Here are 500 Diamonds instead.");
}

TEST_F(Rewards, TextsOfAmountsStandInTheLanguageTable) {
    const LogWatch log;
    for (const char* id : {"Diamond", "Coin", "Token", "Power", "Ticket", "AirdropBox", "LuxuryBox"})
        EXPECT_NE(ItemManager::GetItemTypeString(37, id, false).find("37"), std::string::npos) << id;
    for (const bool skipTime : {false, true})
        EXPECT_NE(ItemManager::GetItemTypeString(37, "Diamond", true, skipTime).find("37"),
                  std::string::npos);
    EXPECT_EQ(log.Errors(), std::vector<std::string>());
}

class Energy : public GameTest {
protected:
    static std::string Text() { return PowerManager::Instance()->GetNextTime(); }
};

TEST_F(Energy, ComesBackWhileTheGameIsClosed) {
    Purse().SetItem(Power, 3);
    // One refill takes 600 seconds. Stopping at 299.5 leaves 300.5, so small errors in the summed
    // steps cannot change the 05:00.
    GetWorld().Run(299.5, 0.1);
    EXPECT_EQ(Text(), "05:00");
    // 299.5 + 2040 + 1 seconds make 2340.5: three refills, 3 + 3 = 6, and 540.5 seconds of the
    // next, so just under a minute is left.
    Restart(std::chrono::minutes(34));
    Run(1);
    EXPECT_EQ(Count(Power), 6);
    EXPECT_TRUE(Text().starts_with("00:5")) << Text();
}

TEST_F(Energy, WaitsAFullTimeAfterItWasFull) {
    EXPECT_EQ(Text().find(':'), std::string::npos); // full
    EXPECT_EQ(PowerManager::Instance()->SayNextTime("power_full"), Text());
    Purse().SetItem(Power, 11);
    GetWorld().Run(700, 0.1);
    EXPECT_EQ(Count(Power), 12);
    GetWorld().Run(300, 0.1);
    Purse().AddItem(Power, 3);
    GetWorld().Run(1000, 0.1);
    EXPECT_EQ(Count(Power), 15); // what was given stays, and nothing more comes
    // Both payments fall on the same moment and the wait starts here from zero. The 1000 seconds
    // before must not count, so 599 bring nothing and 601 bring one.
    Purse().Cost(Power, 3);
    Purse().Cost(Power, 1);
    GetWorld().Run(599, 0.1);
    EXPECT_EQ(Count(Power), 11);
    GetWorld().Run(2, 0.1);
    EXPECT_EQ(Count(Power), 12);
}
