/*
 * Hands out goods, either from a mail or for a price. GiveReward has TakeGift read each entry:
 * named gifts take effect at once, while things are collected in one code that ItemManager grants
 * at the end. BuyShopEntity first turns away refused goods, then takes the price by its kind, and
 * only a settled price leads to the shared step that records the purchase and runs success.
 */
#include "core/GameUtil.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/services/QVSDKManager.h"

namespace {

// These settings are shared: testLevel, for one, also makes ExMissionMgr::CheckTheFirstExIsPass
// true.
void UnlockAllLevels() {
    TestNeed& settings = *TestNeed::Instance();
    settings.testLevel = settings.checkLevel = settings.noGuid = true;
    TestNeed::SetTestUnlockAllLevel(true);
}

/// A gift that is no thing. False for one that the game does not know.
bool GiveNamed(GetRewardType kind, std::string_view name) {
    if (kind == GetRewardType::Level && name == "UnlockAllLevel")
        UnlockAllLevels();
    else if (kind == GetRewardType::Other && name == "UnlockAllEquip")
        EquipmentManager::Instance()->UnlockAllEquiment();
    else if (kind == GetRewardType::LiBao && name == "GamePass")
        PermitManager::Instance()->Unlock();
    else
        return false;
    return true;
}

/// Gives a named gift; adds a thing to `code`. False when the entry makes no sense.
bool TakeGift(const std::string& entry, std::string& code) {
    const std::vector<std::string> parts = GameUtil::ToListString(entry, '_');
    // "Item_101_50" splits into three parts, and "101" finds the row. The kind is then read from
    // that row, not from the first part.
    const CDKEntity* gift =
        parts.size() == 3 ? ConfigManager::Instance()->GetCDKEntityById(parts[1]) : nullptr;
    const auto kind = gift ? MemberOf<GetRewardType>(gift->Name) : std::nullopt;
    // An entry without three parts has no gift and so no kind, which ends the test before parts[2]
    // is read.
    if (!kind || GameUtil::ToInt(parts[2]) <= 0)
        return false;
    // Has to come before the test for named gifts, since it is of the kind LiBao too and GiveNamed
    // would reject it.
    if (kind == GetRewardType::LiBao && gift->itemId == "Tembrix") {
        code += (code.empty() ? "" : ",") + EquipmentManager::Instance()->TembrixCode;
        return true;
    }
    if (kind == GetRewardType::LiBao || kind == GetRewardType::Level || kind == GetRewardType::Other)
        return GiveNamed(*kind, gift->itemId);
    // Only an Item keeps its count; other kinds are given once. The comma goes in front from the
    // second piece on.
    code += (code.empty() ? "" : ",") + gift->Name + '_' + gift->itemId + '_' +
            (kind == GetRewardType::Item ? parts[2] : "1");
    return true;
}

} // namespace

void QVSDKManager::GiveReward(std::span<const std::string> rewards) {
    std::string code;
    for (const std::string& entry : rewards)
        if (!TakeGift(entry, code))
            Log::ErrorByDesign("this gift cannot be given: " + entry); // the host errs, not the game
    // The code is empty when the mail held named gifts only.
    if (!code.empty())
        ItemManager::Instance()->AddAllReward(code, true);
}

void QVSDKManager::BuyShopEntity(const ShopEntity& row, Action success, const Action& fail) {
    // Comes before any payment, so nobody pays for goods that are refused.
    if (RefusesGoods(row.code))
        return fail ? fail() : void();
    // Copies row and success, because a film ends long after this call has returned.
    const Action paid = [row, success = std::move(success)] {
        const Preferences::OneFlush together;
        ShopManager::Instance()->RecordPurchase(row);
        if (success)
            success();
    };
    const auto pay = [&](ItemType currency) {
        ItemManager::Instance()->Cost(currency, static_cast<int>(row.price), paid, fail,
                                      CostType::ShopPurchase, {ShopManager::NameGoods(row)});
    };
    // A price type that is not known counts as Money and ends in fail, so it never gives goods
    // away.
    switch (MemberOf<ShopPriceType>(row.priceType).value_or(ShopPriceType::Money)) {
    case ShopPriceType::Ads:
        if (ShopManager& shop = *ShopManager::Instance(); shop.IsFreeToday(row)) {
            const Preferences::OneFlush together;
            shop.SaveDiamondCount();
            return paid();
        }
        // Both placements are below 0 and therefore start a film. Closing it early runs neither
        // paid nor fail.
        return ShowAdAndVideo(row.id == ShopManager::FreeDiamondsId ? -2 : -1, paid);
    case ShopPriceType::Coin: return pay(ItemType::Coin);
    case ShopPriceType::Diamond: return pay(ItemType::Diamond);
    case ShopPriceType::Free: return paid();
    case ShopPriceType::Money: return fail ? fail() : void();
    }
}
