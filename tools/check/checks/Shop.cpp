// The shops have what their windows ask for.
#include "Check.h"

#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/ScriptedPlayer.h"

namespace {

/// Chapter 0: any.
std::size_t CountDeals(std::string_view type, int chapter = 0) {
    const auto fits = [&](const ShopEntity& row) {
        return row.category == "DayDiscount" && row.dayDiscountType == type &&
               (chapter == 0 || row.correspondingChapters == chapter);
    };
    return ConfigManager::Instance()->lstShopEntity.Where(fits).size();
}

const Check shopCheck("Shop", [](Findings& findings) {
    if (!findings.Means("tables/Shop") && !findings.Means("tables/SugarShop"))
        return;
    const ScriptedPlayer game;
    const ConfigManager& tables = *ConfigManager::Instance();
    if (CountDeals("Ads") < 2 || CountDeals("Token") < 1)
        findings.Report("tables/Shop.tsv", "a day needs two Ads deals and a Token deal");
    for (int chapter = 1; chapter <= MissionsManager::Chapters; ++chapter)
        for (const std::string type : {"Item", "Weapon"})
            if (CountDeals(type, chapter) == 0)
                findings.Report("tables/Shop.tsv",
                                "chapter " + std::to_string(chapter) + " has no " + type + " deal");
    if (!tables.GetShopEntityById("16"))
        findings.Report("tables/Shop.tsv", "the window of free diamonds needs row 16");
    for (const SugarShopEntity& row : tables.lstSugarShopEntity)
        if (row.RewardType && row.getTime != 1)
            findings.Report("tables/SugarShop.tsv",
                            "row " + row.id + ": a choice is claimed once, so its limit is 1");
});

} // namespace
