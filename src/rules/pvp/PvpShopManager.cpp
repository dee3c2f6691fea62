/*
 * Sells the rows of the token shop and counts the purchases of each row in the player's stored
 * values. The count decides both the next price and what is left. BuyPvpShopEntity shows a window
 * with the price, and its confirmation runs Buy, which checks again before it pays.
 */
#include "rules/pvp/PvpShopManager.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Shops.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "data/rows/Pvp.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/services/QVSDKManager.h"

namespace {

constexpr std::string_view PVPSHOPBUY_KEY = "PVPSHOPBUY_KEY";

std::string KeyOf(std::string_view id) { return std::string(PVPSHOPBUY_KEY).append(id); }

// The part after the first underscore: "Weapon_103" gives "103". A code without one makes at()
// throw.
std::string GoodsOf(const PvpShopEntity& row) { return GameUtil::ToListString(row.code, '_').at(1); }

} // namespace

int PvpShopManager::GetBuyCountById(std::string_view id) { return UPlayerUtils::GetInt(KeyOf(id)); }
void PvpShopManager::SetBuyCountById(std::string_view id) {
    UPlayerUtils::Save(KeyOf(id), GetBuyCountById(id) + 1);
}

void PvpShopManager::RefreshAllBuyCount() {
    // Lives until the end of the function, so it spans all the writes of the loop.
    const Preferences::OneFlush together;
    for (const PvpShopEntity& row : ConfigManager::Instance()->lstPvpShopEntity)
        UPlayerUtils::Save(KeyOf(row.id), 0);
}

int PvpShopManager::GetPrice(const PvpShopEntity& row) {
    const std::vector<std::string> prices = GameUtil::ToListString(row.price, '|');
    // With "10|20|30" the first purchase costs 10, the second 20 and each later one 30. A negative
    // count is read as 0, as it would otherwise become a huge index.
    const auto next = static_cast<std::size_t>(std::max(0, GetBuyCountById(row.id)));
    return GameUtil::ToInt(prices[std::min(next, prices.size() - 1)]);
}

int PvpShopManager::GetRest(const PvpShopEntity& row) { return row.exchangeTimes - GetBuyCountById(row.id); }

bool PvpShopManager::IsWeapon(const PvpShopEntity& row) { return row.code.starts_with("Weapon_"); }

bool PvpShopManager::CanBuy(const PvpShopEntity& row) {
    return IsWeapon(row) ? !WeaponManager::Instance()->CheckWeaponUnlock(GoodsOf(row)) : GetRest(row) > 0;
}

void PvpShopManager::BuyPvpShopEntity(const PvpShopEntity& row, const std::function<void()>& onSuccess) {
    const int price = GetPrice(row);
    if (RefusesGoods(row.code) || ItemManager::Instance()->Lacks(ItemType::Token, price))
        return;
    // Holds the row by reference, so it must outlive the window, as a row of the table does. The
    // price is copied, to be compared on confirmation.
    const auto buy = [&row, price, onSuccess] {
        if (Buy(row, price) && onSuccess)
            onSuccess();
    };
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::PvpShopBuyTipWindow,
        PvpShopBuyTipWindowItem{Texts::Say("popup_tokenbuy_desc", {std::to_string(price)}),
                                Texts::Say(row.name), buy, row.code});
}

/// At the price that was shown, or not at all.
bool PvpShopManager::Buy(const PvpShopEntity& row, int price) {
    // The count may have changed while the window was open. If 20 was shown and the next price is
    // now 30, nothing is bought.
    if (!CanBuy(row) || GetPrice(row) != price)
        return false;
    // Captures by reference, so it relies on Cost running it before Buy returns. The purchase is
    // counted here, along with the goods.
    const auto goods = [&] {
        SetBuyCountById(row.id);
        ItemManager::Instance()->AddAllReward(row.code, true);
        if (IsWeapon(row))
            QVSDKManager::Instance()->WeaponLog(GoodsOf(row), 1, 0, 0, price);
    };
    return ItemManager::Instance()->Cost(ItemType::Token, price, goods, {}, CostType::TokenExchange);
}
