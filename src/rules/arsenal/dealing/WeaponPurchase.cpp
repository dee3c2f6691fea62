/*
 * Sells weapons and their parts and sets the price a weapon has today. Both purchases hand
 * ItemManager::Cost a function with what is to happen once the price is paid, and return what Cost
 * returns. LibraryPrice is separate: Make charges the price it was given and doesn't work it out
 * again.
 */
#include "rules/arsenal/dealing/WeaponPurchase.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/progress/Campaign.h"
#include "rules/services/QVSDKManager.h"

namespace {

// The numbers themselves go into the log, so they must not change.
enum class WeaponDeed { Bought = 1, Upgraded = 2 };

// Only the field of the currency used gets the price. A purchase with tokens is logged with 0 in
// both.
void LogDeed(const std::string& weaponID, WeaponDeed deed, ItemType currency, int price) {
    QVSDKManager::Instance()->WeaponLog(weaponID, static_cast<int>(deed),
                                        currency == ItemType::Diamond ? price : 0,
                                        currency == ItemType::Coin ? price : 0, 0);
}

} // namespace

bool IsOfTheDay(const WeaponData& weapon) {
    return weapon.id == WeaponManager::Instance()->pushWeaponID || AgentMgr::Instance()->IsOffered(weapon.id);
}

WeaponData::Price LibraryPrice(const WeaponData& weapon) {
    auto [coin, diamond] = weapon.GetUnlockPrice();
    if (IsOfTheDay(weapon)) {
        coin = Discounted(coin);
        diamond = Discounted(diamond);
    }
    // The deal is held against the diamond price after the discount, and the lower one counts: 80
    // after the discount stays 80 beside a deal of 90. Coins know no deal.
    return {coin, std::min(diamond, ShopManager::Instance()->DealPriceOf(weapon.id).value_or(diamond))};
}

bool WeaponPurchase::Make() const {
    WeaponManager& weapons = *WeaponManager::Instance();
    // A price of 0 means there is nothing to sell here, not that the weapon is free.
    if (price <= 0 || !weapons.CheckWeaponExsist(weaponID) || weapons.CheckWeaponUnlock(weaponID))
        return false;
    // A weapon already won as a gift is taken without payment. It skips handOver, so nothing is
    // equipped, shown or logged from here.
    if (const MissionEntity* level = Campaign::LevelThatGives(weaponID)) {
        Campaign::TakeGift(*level);
        return true;
    }
    const auto handOver = [&] {
        weapons.UnlockWeapon(weaponID);
        if (equips) {
            // The trial ends first, so that the selection is made without one.
            WeaponTrials::Cancel();
            weapons.SelectWeapon(weaponID);
        }
        if (isShown)
            FairyUIManager::Instance()->ShowGetRewardWindow(
                {.listGetRewardItems = {{GetRewardType::Weapon, weaponID, 1}}});
        if (isLogged)
            LogDeed(weaponID, WeaponDeed::Bought, currency, price);
    };
    return ItemManager::Instance()->Cost(currency, price, handOver, {}, CostType::BuyGun,
                                         {WeaponManager::GetWeaponName(weaponID)});
}

// The caller's upgrade runs before the log entry, and both wait for the payment. Level and price
// aren't checked here, so the caller has to know that the part may be bought.
bool BuyPeiJian(const std::string& weaponID, const std::string& part, ItemType currency, int price,
                const std::function<void()>& upgrade) {
    const auto paid = [&] {
        upgrade();
        LogDeed(weaponID, WeaponDeed::Upgraded, currency, price);
    };
    return ItemManager::Instance()->Cost(currency, price, paid, {}, CostType::BuyParts,
                                         {.name = part, .of = weaponID});
}
