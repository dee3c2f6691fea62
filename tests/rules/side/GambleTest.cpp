/*
 * Plays the shooting gamble through its manager: the odds of a bomb, the prizes and the board that
 * shows them, continuing after a bomb, collecting, and loading a stored run. Begin puts the
 * manager into a chosen round, Rig then settles which prize is drawn, and the tests compare the
 * run's record, the board and the purse. The manager is one shared instance, so a test sets what
 * it depends on before it shoots.
 */
#include "core/HouseNews.h"
#include "core/ModeNews.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/side/GambleManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum ItemType;
using Codes = std::vector<std::string>;

struct GambleTest : GameTest {
    static GambleManager& Rules() { return *GambleManager::Instance(); }
    static const GambleSaveData& Run() { return Rules().Run(); }

    // Run() gives only a const view, so a started run is copied, changed and loaded back. The copy
    // is taken after StartGameData to keep what a start fills in. Load also checks what it gets,
    // so a round above 100 would not arrive as given.
    static void Begin(GambleType type, int round = 1, int streak = 0, Codes won = {}) {
        Rules().ClearData();
        Rules().SaveJoinType(type);
        Rules().StartGameData();
        GambleSaveData record = Run();
        record.curGambleLevel = round;
        record.WinningTime = streak;
        record.rewardCodeList = std::move(won);
        Rules().Load(&record);
    }
    /// Of so many shots in this round and after this streak, the share that hits a prize.
    static double Luck(GambleType type, int round, int streak) {
        // With 4000 shots the spread of a share near 0.5 is about 0.008, so the tolerance of 0.03
        // used below is hardly ever missed by chance.
        constexpr int shots = 4000;
        Begin(type, round, streak);
        int prizes = 0;
        for (int shot = 0; shot < shots; ++shot)
            prizes += Rules().CalculateLevelProbability();
        return double{1} * prizes / shots;
    }
    /// Makes this the only prize that can be drawn: coins, tokens, diamonds, a weapon.
    static void Rig(int prize) {
        // The comparison gives weight 1 to the chosen prize and 0 to the other three.
        int place = 0;
        for (int* weight :
             {&Rules().CashProb, &Rules().Tokenporb, &Rules().DiamondProb, &Rules().SpecialGunProb})
            *weight = place++ == prize;
    }
};

TEST_F(GambleTest, BombsGrowLikelierWithEveryRoundWonAndSomeRoundsHaveNone) {
    using enum GambleType;
    // The expected shares fit 8 / (8 + (streak + 1)³): streaks of 0, 1 and 3 give 8/9, 8/16 and
    // 8/72. A streak of 9 would leave under 0.01, so a share of 1 there can only come from a round
    // without bombs.
    Rules().gambleResetList = {{.FailProb = 8}};
    for (const auto& [type, round, streak, luck] : {std::tuple{GEM, 2, 0, 8 / 9.},
                                                    {GEM, 7, 1, 0.5},
                                                    {GEM, 99, 3, 8 / 72.},
                                                    {FREE, 6, 1, 0.5},
                                                    {FREE, 4, 9, 1.},
                                                    {ADS, 1, 9, 1.},
                                                    {ADS, 15, 9, 1.},
                                                    {ADS, 75, 9, 1.}})
        EXPECT_NEAR(Luck(type, round, streak), luck, 0.03) << round << " after " << streak;
}

TEST_F(GambleTest, TheShotBoardShowsWhatIsWonAndTheOthersStandInAnyOrder) {
    std::set<Codes> orders;
    for (int shot = 0; shot < 300; ++shot) {
        Begin(GambleType::GEM, 2);
        Rig(2);
        // The prize has to stand where the player shot, so each of the four places takes its turn.
        Rules().ShootNum = shot % 4;
        Rules().WinRewardCodeStoreData();
        EXPECT_EQ(Rules().curEntityList.at(static_cast<std::size_t>(shot % 4)), "Item_Diamond_40");
        Codes boards = Rules().curEntityList;
        orders.insert(boards);
        // Sorting removes the order, which leaves the contents to compare: the empty code is the
        // bomb.
        std::ranges::sort(boards);
        EXPECT_EQ(boards, (Codes{"", "Item_Coin_550", "Item_Diamond_40", "Item_Token_340"}));
    }
    // Four boards have 4! = 24 orders. Each place is shot at 75 times and leaves 6 orders for the
    // others, so if these are equally likely, missing one is very improbable.
    EXPECT_EQ(orders.size(), 24u);

    Begin(GambleType::GEM, 2);
    Rules().ShootNum = 3;
    Rules().SaveGambleLevelFail();
    EXPECT_EQ(Rules().curEntityList.size(), 4u);
    // After a bomb, the empty code stands at the place of the shot, here the last.
    EXPECT_EQ(Rules().curEntityList.back(), "");
}

TEST_F(GambleTest, PrizesGrowAndThoseOfOneKindAddUp) {
    struct Case {
        int round, prize;
        Codes before, after;
    };
    // A prize is added to the code of its own kind and leaves the others alone: 10 tokens and the
    // 620 of round 9 become 630, and 1 coin and the 5100 of round 25 become 5101.
    for (const auto& [round, prize, before, after] :
         {Case{1, 0, {}, {"Item_Coin_500"}},
          Case{9, 1, {"Item_Coin_5", "Item_Token_10"}, {"Item_Coin_5", "Item_Token_630"}},
          Case{25, 0, {"Item_Coin_1"}, {"Item_Coin_5101"}}, Case{50, 2, {}, {"Item_Diamond_840"}},
          Case{10, 3, {}, {"Weapon_110_1"}},
          // Won before: 30 coins for a diamond of its price, or 0.3 for a coin
          Case{10, 3, {"Weapon_110_1"}, {"Weapon_110_1", "Item_Coin_"}}}) {
        Begin(GambleType::GEM, round, 0, before);
        Rules().gambleWeaponList = {{"110", 1}};
        Rig(prize);
        Rules().WinRewardCodeStoreData();
        Codes won = Run().rewardCodeList;
        // The number of coins depends on the weapon's price, so the last code is cut to the length
        // of "Item_Coin_" and only its kind is compared.
        if (before == Codes{"Weapon_110_1"})
            won.back().resize(after.back().size());
        EXPECT_EQ(won, after) << round;
        EXPECT_EQ(Run().curGambleLevel, round + 1);
    }
}

TEST_F(GambleTest, AnOwnedWeaponComesAsCoinsWhichWaitForItsWindow) {
    struct Ear : Referable {
        Codes flown;
        void Fly(const std::string& code) { flown.push_back(code); }
    } ear;
    EngineNotifications::GambleRewardFlyAction.Add({&ear, &Ear::Fly});
    WeaponManager::Instance()->UnlockWeapon("110");
    Rules().gambleWeaponList = {{"110", 1}};
    Begin(GambleType::GEM, 5);
    Rig(3);
    Rules().WinRewardCodeStoreData();
    EXPECT_TRUE(Rules().gunIsHave);
    EXPECT_TRUE(ear.flown.empty());
    // Clearing the flag stands in for the window being done; only then is the held code sent on.
    Rules().gunIsHave = false;
    Rules().SetRewardCodeStrAction();
    EXPECT_EQ(ear.flown, Run().rewardCodeList);
}

TEST_F(GambleTest, ABombIsStoredAndHoldsThePrizesUntilItIsAnswered) {
    Begin(GambleType::GEM, 7, 3, {"Item_Coin_900"});
    const int coins = Count(Coin);
    Rules().SaveGambleLevelFail();
    // The bomb must survive a restart, or leaving the game would be a way around it.
    Restart();
    EXPECT_TRUE(Run().NeedReplay);
    EXPECT_FALSE(Rules().CollectRewardAndExit(false));
    EXPECT_EQ(Count(Coin), coins);

    // Each continue that is stored raises the price of the next.
    for (const int price : {60, 90, 130}) {
        EXPECT_EQ(Rules().ReturnResetDiamond(), price);
        Rules().StoreResetDiamond(price);
    }
    Rules().SetNeedReplay(false);
    EXPECT_EQ(Run().curGambleLevel, 7);
    EXPECT_TRUE(Rules().CalculateLevelProbability()); // the next shot is sure
    // The sure shot is used up by the one just made.
    EXPECT_FALSE(Run().FailRestart);
}

TEST_F(GambleTest, ACompletedRunPaysItsContinuesBackTwiceButOnlyOnceInALife) {
    // The first pass pays back 2 * 60 = 120 diamonds and unlocks the weapon. The second therefore
    // gets coins for the same weapon, and no refund although a continue was paid again: that mark
    // outlives the ClearData in Begin.
    for (const auto& [refund, weapon] : {std::pair{120, "Weapon_110_1"}, {0, "Item_Coin_1080"}}) {
        Begin(GambleType::GEM, 100, 0, {"Item_Diamond_300", "Weapon_110_1"});
        Rules().StoreResetDiamond(60);
        const int diamonds = Count(Diamond);
        EXPECT_EQ(Rules().CollectReward(),
                  RewardList("Item_Diamond_" + std::to_string(300 + refund) + "," + weapon))
            << "it may have come from elsewhere since";
        EXPECT_EQ(Count(Diamond), diamonds + 300 + refund);
        EXPECT_FALSE(Run().InGame);
    }
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("110"));
}

TEST_F(GambleTest, TheFilmOfTheDayComesBackOnTheDayAfterTheLastRunBegan) {
    Rules().SaveFirstJoin();
    Rules().SaveJoinType(GambleType::FREE);
    Rules().StartGameData();
    // Server time that comes on the same day must not give the film back.
    EngineNotifications::RaiseGotServerTime();
    EXPECT_TRUE(Run().watchAdTime);
    Restart(24h);
    EXPECT_FALSE(Run().watchAdTime);
    EXPECT_TRUE(Run().InGame);
}

TEST_F(GambleTest, WhatCannotBeReadOfAStoredRunCountsAsNothing) {
    GambleSaveData damaged;
    damaged.InGame = true;
    damaged.curGambleLevel = 4000;
    damaged.rewardCodeList = {"Item_Coin_5", "Item_Coin", "Weapon_999_1", "Item_Token_-7"};
    damaged.RestartTime = -3;
    // Has to exist before Load, which is when the dropped codes are logged.
    const LogWatch log;
    Rules().Load(&damaged);
    for (const char* code : {"Item_Coin", "Weapon_999_1", "Item_Token_-7"})
        EXPECT_TRUE(log.Has(code));
    EXPECT_EQ(Run().rewardCodeList, Codes{"Item_Coin_5"});
    // A round beyond the last is cut to 100, and a negative number of continues counts as none,
    // which gives the first price of 60.
    EXPECT_EQ(Run().curGambleLevel, 100);
    EXPECT_EQ(Rules().ReturnResetDiamond(), 60);
}

} // namespace
