/*
 * Checks boxes, wheels and the daily lottery. Tests that need a known outcome replace the prize
 * list or give one prize an overwhelming weight; others draw many times and check what must hold
 * whatever the luck. In the wheels and the lottery a draw is begun first and its prize fetched
 * later, and a prize not fetched when the game closes is granted at the next start. Several tests
 * move the clock, since waits, free draws and milestones depend on it.
 */
#include "app/ui/payloads/Boxes.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/BoxOrder.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/economy/draws/SpinManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

#include <set>

namespace {

using namespace std::chrono_literals;
using enum EquipmentQuality;
using Milestone = LotteryManager::Milestone;
constexpr auto Airdrop = GetTreasureType::NormalTreasure, Luxury = GetTreasureType::SpecialTreasure;

struct DrawsTest : GameTest {
    static BoxManager& Boxes() { return *BoxManager::Instance(); }
    static EquipmentManager& Gear() { return *EquipmentManager::Instance(); }
    static SpinManager& Wheels() { return *SpinManager::Instance(); }
    static LotteryManager& Jackpot() { return *LotteryManager::Instance(); }
    static const MissionEntity& Level(int chapter, int level) {
        return *ConfigManager::Instance()->GetMissionEntity(chapter, level);
    }
    static ItemSnatch Piece(const char* id, int weight, EquipmentQuality quality) {
        return {.id = id, .count = 1, .probilty = weight, .quality = quality};
    }
    static int TurnSpecialWheel() {
        const int place = Wheels().BeginSpecialTurn(Level(1, 6));
        Wheels().Init();
        return place;
    }
};

TEST_F(DrawsTest, NeverTenLuxuryBoxesInARowLackAnEpicPrize) {
    int since = 0, longest = 0;
    for (int tens = 0; tens < 30; ++tens) {
        // The count since the last Epic or better prize runs on from one ten to the next, so a
        // poor run across two calls is caught too. After nine poor boxes DrawsUntilSure must be 10
        // - 9 = 1.
        for (const ItemSnatch& prize : Boxes().GetRewardList(Luxury, true))
            longest = std::max(longest, since = prize.quality >= Epic ? 0 : since + 1);
        EXPECT_EQ(Boxes().DrawsUntilSure(), 10 - since);
    }
    EXPECT_EQ(longest, 9);
}

TEST_F(DrawsTest, TheThirtiethBoxGivesLegendaryClothesToWhoHasNothingLegendary) {
    for (const bool hasKeepsake : {false, true}) {
        Begin({.save = hasKeepsake ? "owns gear 407" : ""});
        // The legendary pieces weigh 101 of about 1.1 billion, so luck alone practically never
        // brings one. Without gear 407 the thirtieth box must give 106, although 408 is a hundred
        // times heavier.
        Boxes().SpecialList.ItemList = {Piece("4", 1'000'000'000, Rare), Piece("3", 100'000'000, Epic),
                                        Piece("408", 100, Legendary), Piece("106", 1, Legendary)};
        Boxes().GetRewardList(Luxury, true);
        Boxes().GetRewardList(Luxury, true);
        EXPECT_EQ(Boxes().GetRewardList(Luxury, true).back().id == "106", !hasKeepsake);
    }
}

TEST_F(DrawsTest, APieceDrawnTwicePaysTheSecondTimeAndAnEmptyPrizeOnlyCounts) {
    // A weight of 0 is not drawn, so all ten prizes are gear 3. The first unlocks it and the other
    // nine pay 2000 tokens each.
    Boxes().SpecialList.ItemList = {Piece("6", 0, Legendary), Piece("3", 1, Epic)};
    const auto prizes = Boxes().GetRewardList(Luxury, true);
    EXPECT_FALSE(prizes[0].isHave);
    EXPECT_TRUE(prizes[1].isHave);
    EXPECT_EQ(Count(ItemType::Token), 9 * 2000);

    Boxes().SpecialList.ItemList = {Piece("6", 0, Legendary)};
    EXPECT_EQ(Boxes().GetRewardList(Luxury, false).at(0).id, "");
    EXPECT_FALSE(Gear().CheckEquipmentIsUnlock("6"));
    // The ten before ended with an Epic prize, which put the count back to 10. The empty draw
    // still uses one.
    EXPECT_EQ(Boxes().DrawsUntilSure(), 9);
}

TEST_F(DrawsTest, BoxesPayBeforeDiamondsAndTheFirstAirdropsAreFixed) {
    Give("1 of AirdropBox, 70 diamonds");
    // The first opening uses up the box and no diamonds. The second costs 60 of the 70, and the
    // third is refused because 10 are left. The Restart between them shows that the position in
    // the fixed order is saved.
    EXPECT_EQ(BoxOrder::Of(Airdrop, false).Open()->ItemList.at(0).id, "5");
    EXPECT_EQ(Count(ItemType::Diamond), 70);
    Restart();
    EXPECT_EQ(BoxOrder::Of(Airdrop, false).Open()->ItemList.at(0).id, "403");
    EXPECT_FALSE(BoxOrder::Of(Airdrop, false).Open());
    EXPECT_EQ(Count(ItemType::Diamond), 10);
}

TEST_F(DrawsTest, ChancesOfTheLuxuryBoxCountTheSureDraw) {
    Boxes().SpecialList.ItemList = {Piece("4", 60, Rare), Piece("3", 30, Epic), Piece("6", 10, Legendary)};
    Boxes().IsSpecial = true;
    std::string chances;
    for (const ItemSnatch& prize : Boxes().SpecialList.ItemList)
        chances += Boxes().GetItemProbab(prize) + " ";
    // Nine draws in ten follow the weights and the tenth picks among Epic and better, 30 to 10.
    // That makes 0.9 × 60 = 54 for Rare, 0.9 × 30 + 7.5 = 34.5 for Epic and 0.9 × 10 + 2.5 = 11.5
    // for Legendary.
    EXPECT_EQ(chances, "54.00% 34.50% 11.50% ");
}

TEST_F(DrawsTest, AmountsGrowOnceTheFirstChapterIsWon) {
    const Spin field{.rewardType = ItemType::Coin, .Count = 600, .incremental = true, .everChapter = 0.7f};
    // Picks uncertainTimes so that its product with the base is the wanted amount. The added half
    // keeps a float error from landing just below it.
    const auto grown = [](float amount) {
        const auto base = static_cast<float>(MissionsManager::Instance()->GetNowChapter1Reward());
        return Boxes().GetUncertainReward(
            {.count = 7, .uncertain = true, .uncertainTimes = (amount + 0.5f) / base});
    };
    EXPECT_EQ(SpinManager::GetRewardText(field, 2), "×600");
    EXPECT_EQ(grown(1230), 7);
    // From here everChapter adds its share: 600 + 0.7 × 600 = 1020. Before, the uncertain reward
    // was its plain count of 7.
    Give("passed up to 1-30");
    EXPECT_EQ(SpinManager::GetRewardText(field, 2), "×1020");
    EXPECT_EQ((std::array{grown(1200), grown(1230), grown(1250)}), (std::array{1200, 1300, 1200}));
}

TEST_F(DrawsTest, TheWaitForTheFreeBoxGrowsUntilTheNextDay) {
    for (const auto wait : {300s, 600s, 1800s, 1800s}) {
        EXPECT_EQ(Boxes().NowBoxNum() > 0, Gear().Save().WatchAdTime <= 2);
        Boxes().SetWatchAd();
        // The box is shut two seconds before the end of the wait and open one second after it. The
        // second check goes without InitTime, so CanOpen has to follow the clock by itself.
        Skip(wait - 2s);
        Boxes().InitTime();
        EXPECT_FALSE(Boxes().CanOpen());
        Skip(3s);
        EXPECT_TRUE(Boxes().CanOpen());
    }
    Skip(24h);
    Boxes().InitTime();
    EXPECT_EQ(Boxes().NowBoxNum(), 1);
    Boxes().SetAdHideTime();
    EXPECT_EQ(Boxes().NowBoxNum(), 0);

    EquipMentDatas damaged = Gear().Save();
    // A time that cannot be read must not keep the box shut.
    damaged.lastWatchAdTime = "soon";
    Gear().Load(&damaged);
    EXPECT_TRUE(Boxes().CanOpen());
}

TEST_F(DrawsTest, MidnightEndsNoWaitForAFreeBox) {
    RestartAt("2026-05-14 23:56:00");
    const auto isOpen = [] {
        Boxes().InitTime();
        return Boxes().CanOpen();
    };
    Boxes().SetWatchAd();
    EXPECT_FALSE(isOpen());
    // The wait of 300 seconds runs from 23:56:00 to 00:01:00. At 00:00:10 the new day has already
    // put WatchAdTime back to 0, but the wait goes on.
    Skip(250s);
    EXPECT_FALSE(isOpen()) << "ten past midnight";
    EXPECT_EQ(Gear().Save().WatchAdTime, 0);
    Skip(51s);
    EXPECT_TRUE(isOpen());
    Boxes().SetWatchAd();
    // The stored time now lies more than four days ahead. The 31 minutes exceed the longest wait
    // of 1800 seconds, so the box must be open by then.
    RestartAt("2026-05-10 12:00:00");
    Skip(31min);
    EXPECT_TRUE(isOpen()) << "the clock was ahead";
}

TEST_F(DrawsTest, TheGearSpinFollowsItsPresetsAndThirtyFilmsWinItsFirstPlaceOnce) {
    EXPECT_EQ(Boxes().BeginSpecialSpin(), 2);
    Restart();
    EXPECT_TRUE(Gear().CheckEquipmentIsUnlock("204"));
    // The thirty films give place 0 to the second spin, which still uses up its preset 5, so the
    // third goes on with 7.
    Boxes().Specialyushelist = {2, 5, 7};
    for (int film = 0; film < 30; ++film)
        Boxes().SaveAdsTime();
    EXPECT_EQ(Boxes().BeginSpecialSpin(), 0);
    EXPECT_EQ(Boxes().BeginSpecialSpin(), 7);
}

TEST_F(DrawsTest, EachSpecialWheelGivesEachPrizeOnceAndTheLastRepeatsForEver) {
    for (int round = 0; round < 30; ++round) {
        EXPECT_EQ(Wheels().Save().SpecialTime, std::min(round, 2));
        std::set<int> places;
        for (int turn = 0; turn < 8; ++turn)
            places.insert(TurnSpecialWheel());
        ASSERT_EQ(places.size(), 8u) << round;
    }
}

TEST_F(DrawsTest, AStoredWheelThatNoLongerFitsBeginsTheLastListAnew) {
    const PlayerSpins sound = Wheels().Save();
    // The wheel numbers 9 and -1 lie outside the lists, and the third save holds one place where
    // the wheel has eight.
    for (const PlayerSpins& stored : {PlayerSpins{sound.spinsavedatalist, 9},
                                      PlayerSpins{sound.spinsavedatalist, -1}, PlayerSpins{{{0, true}}, 0}}) {
        Wheels().Load(&stored);
        EXPECT_EQ(Wheels().Save().SpecialTime, 2);
        EXPECT_FALSE(Wheels().IsOwned(0) || Wheels().IsOwned(7));
    }
}

TEST_F(DrawsTest, PaidTurnsAreGrantedOnceAtTheNextStartAndCountForTheirOwnDay) {
    Jackpot().HorseLempList[0].probilty = 2'000'000'000;
    Jackpot().BeginDraw();
    Jackpot().SetEverDayFirstWatch();
    // The first restart grants the prize that was not fetched. The second must find nothing left
    // to grant, or there would be 2000 coins.
    Restart();
    Restart();
    EXPECT_EQ(Count(ItemType::Coin), 1000);
    EXPECT_EQ(Jackpot().GetTimes(), 1);
    EXPECT_FALSE(Jackpot().HasFreeDraw());

    Jackpot().HorseLempList[0].probilty = 2'000'000'000;
    Jackpot().BeginDraw();
    // The prize is still paid, but its draw belongs to the day before, so the new day begins with
    // no draws made and a free one.
    Restart(24h);
    EXPECT_EQ(Count(ItemType::Coin), 2000);
    EXPECT_EQ(Jackpot().GetTimes(), 0);
    EXPECT_TRUE(Jackpot().HasFreeDraw());

    const int place = Wheels().BeginSpecialTurn(Level(1, 6));
    Restart();
    EXPECT_TRUE(Wheels().IsOwned(place));
    EXPECT_FALSE(PlayerPrefsMgr::GetSpinIsOver(Level(1, 6)));
}

TEST_F(DrawsTest, WhatNobodyHasClaimedIsGrantedBeforeTheNextDay) {
    for (int draw = 1; draw <= 9; ++draw) {
        Jackpot().BeginDraw();
        if (draw < 9) // the game is closed while the lamp runs
            Jackpot().GetReward();
    }
    // The ninth prize was not fetched and no milestone claimed. Both are settled first, which
    // brings weapon 205, and then the new day begins with nine draws.
    Restart(14h);
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("205"));
    EXPECT_EQ(Jackpot().NineGetTime(), 1);
    EXPECT_EQ(Jackpot().DrawsLeft(), 9);
    EXPECT_FALSE(Jackpot().RedPointShow() || Jackpot().IsNowDay());
}

TEST_F(DrawsTest, MilestonesOutlastTheirPoolsAndTheGrandPrizesComeInTheirOrder) {
    for (int day = 0; day < 10; ++day) {
        for (int draw = 0; draw < 9; ++draw) {
            EXPECT_EQ(Jackpot().RedPointShow(), draw >= 3);
            Jackpot().BeginDraw();
            Jackpot().GetReward();
        }
        const int boxes = Count(ItemType::LuxuryBox);
        const std::string promised = Jackpot().GetRewardName();
        // Nine is claimed twice and the second claim must bring nothing. The grand prize is weapon
        // 205 on the first day, gear 3 on the second and two luxury boxes from then on.
        for (const Milestone each : {Milestone::Three, Milestone::Six, Milestone::Nine, Milestone::Nine})
            Jackpot().Claim(each);
        EXPECT_FALSE(Jackpot().RedPointShow());
        EXPECT_EQ(Jackpot().GetRewardName(), promised);
        EXPECT_EQ(Jackpot().IsBirdGet(), day == 0);
        EXPECT_EQ(Gear().CheckEquipmentIsUnlock("3"), day >= 1);
        EXPECT_EQ(Count(ItemType::LuxuryBox) - boxes, day >= 2 ? 2 : 0);
        Skip(24h);
        Jackpot().GotServerTimeCallback();
    }
}

TEST_F(DrawsTest, AGrandPrizeThatIsOwnedIsPassedOver) {
    Give("owns weapon 205");
    const std::string promised = Jackpot().GetRewardName();
    EXPECT_FALSE(Jackpot().IsBirdGet());
    for (int draw = 0; draw < 9; ++draw) {
        Jackpot().BeginDraw();
        Jackpot().GetReward();
    }
    Jackpot().Claim(Milestone::Nine);
    EXPECT_TRUE(Gear().CheckEquipmentIsUnlock("3"));
    Tap(PanelName::GetRewardWindow, "btn_close");
    EXPECT_FALSE(Sees(PanelName::WuqikuPanel)) << "no new weapon waits there";
    // Gear 3 is owned by now, so a prize chosen afresh would pass over it. The choice has to be
    // saved for the day.
    Restart();
    EXPECT_EQ(Jackpot().GetRewardName(), promised) << "as long as the day lasts";
    Skip(24h);
    Jackpot().GotServerTimeCallback();
    EXPECT_EQ(Jackpot().GetNineItemSnatch().item, ItemType::LuxuryBox);
}

} // namespace
