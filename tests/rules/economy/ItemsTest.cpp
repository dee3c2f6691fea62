#include "core/EngineNotifications.h"
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "rules/economy/RefillTimer.h"
#include "support/PlayersGame.h"

#include <gtest/gtest.h>

using enum ItemType;

TEST(Items, ANewPlayerHasWhatTheTableSays) {
    const PlayersGame game;
    for (const ItemEntity& row : ConfigManager::Instance()->lstItemEntity)
        EXPECT_EQ(game.Items().GetItem(*MemberOf<ItemType>(row.id)), row.initCount) << row.id;
    EXPECT_EQ(game.Items().GetItem(None), -1);
}

TEST(Items, CountsStayWithinTheirLimits) {
    struct Case {
        ItemType type;
        int before, change, after;
    };
    const PlayersGame game;
    for (const auto& [type, before, change, after] :
         {Case{Power, 48, 5, 50}, Case{Power, 10, 100, 50}, Case{Coin, 10, -20, 0},
          Case{Coin, 99'999'990, 2'147'483'647, 99'999'999}, Case{None, -1, 5, -1}}) {
        game.Items().SetItem(type, before);
        game.Items().AddItem(type, change);
        EXPECT_EQ(game.Items().GetItem(type), after);
    }
}

TEST(Items, WhoListensToAChangeFindsItSaved) {
    PlayersGame game;
    struct Listener : Referable {
        std::string heard;
        void Changed(ItemType type, int count) {
            heard += std::string(NameOf(type)) + std::to_string(count);
            EXPECT_EQ(ItemManager::Instance()->GetItem(type), count);
        }
    } listener;
    EngineNotifications::ItemChanged.Add({&listener, &Listener::Changed});
    game.Items().AddItem(Coin, 70);
    EXPECT_EQ(listener.heard, "Coin70");
    game.Restart();
    EXPECT_EQ(game.Items().GetItem(Coin), 70);
}

TEST(Items, APriceIsPaidInFullOrNotAtAll) {
    const PlayersGame game;
    game.Items().SetItem(Coin, 100);
    game.Items().SetItem(Diamond, 5);
    std::string done;
    const auto bought = [&] { done += "bought " + std::to_string(game.Items().GetItem(Coin)) + " "; };
    const auto refused = [&] { done += "refused "; };
    EXPECT_FALSE(game.Items().Cost(Coin, 101, bought, refused));
    EXPECT_FALSE(game.Items().CostTwo(Coin, Diamond, 50, 6, CostType::None, bought, refused));
    EXPECT_FALSE(game.Items().Cost(None, 0, bought, refused));
    EXPECT_TRUE(game.Items().CostTwo(Coin, Diamond, 50, 5, CostType::None, bought, refused));
    EXPECT_TRUE(game.Items().Cost(Coin, 50, bought, refused));
    EXPECT_TRUE(game.Items().Cost(Coin, 0));
    EXPECT_EQ(done, "refused refused refused bought 50 bought 0 ");
    EXPECT_EQ(game.Items().GetItem(Diamond), 0);
}

TEST(Rewards, GrantEveryPieceAndSkipWhatIsBroken) {
    const PlayersGame game;
    const int diamonds = game.Items().GetItem(Diamond);
    const LogWatch log;
    game.Items().AddAllReward(
        "Item_Diamond_550,Item_Money_3,Nonsense,Item_Coin_5x,Weapon_101_5,Item_Coin_55000");
    EXPECT_EQ(game.Items().GetItem(Diamond), diamonds + 550);
    EXPECT_EQ(game.Items().GetItem(Coin), 55000);
    EXPECT_TRUE(game.Weapons().CheckWeaponUnlock("101"));
    for (const char* broken : {"Item_Money_3", "Nonsense", "Item_Coin_5x"})
        EXPECT_TRUE(log.Has(broken));
}

TEST(Rewards, AnOwnedWeaponComesAsMoneyAndTheRestAsItIs) {
    const PlayersGame game;
    game.Weapons().UnlockWeapon("101");
    const auto worth = ItemManager::AnalysisCode(game.Weapons().ReturnWeaponPrice("101"));
    ASSERT_TRUE(worth);
    const ItemType currency = *MemberOf<ItemType>(worth->id);
    const int before = game.Items().GetItem(currency);
    game.Items().AddReward("Weapon_101_1,Item_Token_300,Item_Candy_4");
    EXPECT_EQ(game.Items().GetItem(currency), before + worth->getCount);
    EXPECT_EQ(game.Items().GetItem(Token), 300);
    EXPECT_EQ(game.Items().GetItem(Candy), 4);
}

TEST(Rewards, TextsOfAmountsStandInTheLanguageTable) {
    const PlayersGame game;
    const LogWatch log;
    for (const char* id : {"Diamond", "Coin", "Token", "Power", "Ticket", "AirdropBox", "LuxuryBox"})
        EXPECT_NE(ItemManager::GetItemTypeString(37, id, false).find("37"), std::string::npos) << id;
    for (const bool skipTime : {false, true})
        EXPECT_NE(ItemManager::GetItemTypeString(37, "Diamond", true, skipTime).find("37"),
                  std::string::npos);
    EXPECT_EQ(log.Errors(), std::vector<std::string>());
}

namespace {
/// Energy of a game whose clock can be moved.
struct Energy : PlayersGame {
    Energy() { Begin(); }
    void Begin() {
        PowerManager::Instance();
        EngineNotifications::RaiseGotServerTime();
    }
    /// The game is closed for so long.
    void Sleep(int minutes) {
        today = world->clock.date.AddSeconds(minutes * 60);
        Restart();
        Begin();
    }
    int Count() const { return Items().GetItem(Power); }
    std::string Text() const { return PowerManager::Instance()->GetNextTime(); }
};
} // namespace

TEST(Energy, ComesBackWhileTheGameIsClosed) {
    Energy game;
    game.Items().SetItem(Power, 3);
    game.world->Run(300, 0.1);
    EXPECT_EQ(game.Text(), "05:00");
    game.Sleep(34);
    EXPECT_EQ(game.Count(), 3);
    game.world->Step(0.01);
    EXPECT_EQ(game.Count(), 4);
    game.world->Run(1);
    EXPECT_EQ(game.Count(), 6);
    EXPECT_TRUE(game.Text().starts_with("00:5")) << game.Text();
}

TEST(Energy, WaitsAFullTimeAfterItWasFull) {
    Energy game;
    EXPECT_EQ(game.Text().find(':'), std::string::npos); // full
    game.Items().SetItem(Power, 11);
    game.world->Run(700, 0.1);
    EXPECT_EQ(game.Count(), 12);
    game.world->Run(300, 0.1);
    game.Items().AddItem(Power, 3);
    game.world->Run(1000, 0.1);
    EXPECT_EQ(game.Count(), 15); // what was given stays, and nothing more comes
    game.Items().Cost(Power, 3);
    game.Items().Cost(Power, 1);
    game.world->Run(599, 0.1);
    EXPECT_EQ(game.Count(), 11);
    game.world->Run(2, 0.1);
    EXPECT_EQ(game.Count(), 12);
}
