// The shops have what their windows ask for.
#include "Check.h"

#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/rows/Pvp.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/RewardList.h"
#include "rules/progress/MissionsManager.h"
#include "support/ScriptedPlayer.h"

namespace {

/// Chapter 0: any.
std::size_t CountDeals(std::string_view type, int chapter = 0) {
    // Counts only rows of the category DayDiscount, whatever else has the same dayDiscountType.
    const auto fits = [&](const ShopEntity& row) {
        return row.category == "DayDiscount" && row.dayDiscountType == type &&
               (chapter == 0 || row.correspondingChapters == chapter);
    };
    return ConfigManager::Instance()->lstShopEntity.Where(fits).size();
}

// Two overloads, so that the templates below can take rows of either shop: the price is a number
// in one and text in the other.
float PriceOf(const ShopEntity& row) { return row.price; }
float PriceOf(const PvpShopEntity& row) {
    // Only the first part counts: "30|50" costs 30.
    return GameUtil::ToFloat(GameUtil::ToListString(row.price, '|').front());
}

constexpr float FarAbove = 2; ///< times as much as by another way

/// How many coins one gets there for one of what it takes, at best.
template <class Rows> float CoinsForOne(const Rows& rows, auto isMeant) {
    // Stays 0 if no row sells coins. CompareWithCoins then reports nothing, as no price times 0 is
    // above a weapon's.
    float best = 0;
    // Only rows that give nothing but coins tell a rate: 1000 coins for 20 make 50 for one. With
    // other goods beside them the price would not be that of the coins.
    for (const auto& row : rows)
        if (const RewardList goods(row.code); isMeant(row) && goods.size() == 1 && goods[0].id == "Coin")
            best = std::max(best, static_cast<float>(goods[0].getCount) / PriceOf(row));
    return best;
}

/// A weapon alone must not cost far more there than the coins with which the library sells it.
template <class Row>
void CompareWithCoins(Findings& findings, const char* file, const Row& row, float coinsForOne) {
    const RewardList goods(row.code);
    // A weapon sold together with other things may cost more, so only one that comes alone is
    // compared.
    if (goods.size() != 1 || goods[0].getRewardType != GetRewardType::Weapon)
        return;
    const int coins = WeaponManager::Instance()->GetWeaponData(goods[0].id)->GetUnlockPrice().coin;
    // At 50 coins for one, a weapon for 100 costs as much as 5000 coins. If the library sells it
    // for 2000, that is above twice as much and is reported; for 2500 it is exactly twice and
    // passes. A price of 0 coins gives nothing to compare with.
    if (coins > 0 && PriceOf(row) * coinsForOne > FarAbove * static_cast<float>(coins))
        findings.Report(file, "row " + row.id + ": its coins cost less than half of that in the same window");
}

void ComparePrices(Findings& findings) {
    const ConfigManager& tables = *ConfigManager::Instance();
    // Every row of this shop may serve as the source of coins, so one rate does for all of its
    // weapons.
    const float forToken = CoinsForOne(tables.lstPvpShopEntity, [](const auto&) { return true; });
    for (const PvpShopEntity& row : tables.lstPvpShopEntity)
        CompareWithCoins(findings, "tables/PvpShop.tsv", row, forToken);
    // Here the rate is worked out for each weapon anew, from the coins offered for the same
    // chapter, since those are what the player sees beside it.
    for (const ShopEntity& row : tables.lstShopEntity)
        if (const int chapter = row.correspondingChapters; row.dayDiscountType == "Weapon")
            CompareWithCoins(findings, "tables/Shop.tsv", row,
                             CoinsForOne(tables.lstShopEntity, [chapter](const ShopEntity& coins) {
                                 return coins.correspondingChapters == chapter && coins.category == "Coin";
                             }));
}

/// A weapon wears the frame in which it will come.
void CompareFrames(Findings& findings) {
    // The first of the goods decides about the frame, also when more come with it.
    for (const ShopEntity& row : ConfigManager::Instance()->lstShopEntity)
        if (const RewardList goods(row.code);
            !goods.empty() && goods[0].getRewardType == GetRewardType::Weapon &&
            row.bgUrl != ConfigManager::Instance()->GetWeaponEntity(goods[0].id)->rewardIcon)
            findings.Report("tables/Shop.tsv", "row " + row.id + ": that weapon comes in another frame");
}

const Check shopCheck("Shop", [](Findings& findings) {
    if (!findings.Means("tables/Shop") && !findings.Means("tables/SugarShop") &&
        !findings.Means("tables/PvpShop"))
        return;
    const ScriptedPlayer game;
    const ConfigManager& tables = *ConfigManager::Instance();
    // Counted over all chapters, unlike the Item and Weapon deals below.
    if (CountDeals("Ads") < 2 || CountDeals("Token") < 1)
        findings.Report("tables/Shop.tsv", "a day needs two Ads deals and a Token deal");
    // Each chapter needs its own deals of both types; one for another chapter does not stand in.
    for (int chapter = 1; chapter <= MissionsManager::Chapters; ++chapter)
        for (const std::string type : {"Item", "Weapon"})
            if (CountDeals(type, chapter) == 0)
                findings.Report("tables/Shop.tsv",
                                "chapter " + std::to_string(chapter) + " has no " + type + " deal");
    ComparePrices(findings);
    CompareFrames(findings);
    // The id is fixed here, so a row that is numbered anew is missed even if its contents stay.
    if (!tables.GetShopEntityById("16"))
        findings.Report("tables/Shop.tsv", "the window of free diamonds needs row 16");
    // A RewardType other than 0 is what marks a row as a choice.
    for (const SugarShopEntity& row : tables.lstSugarShopEntity)
        if (row.RewardType && row.getTime != 1)
            findings.Report("tables/SugarShop.tsv",
                            "row " + row.id + ": a choice is claimed once, so its limit is 1");
});

} // namespace
