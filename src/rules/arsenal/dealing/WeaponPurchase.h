#pragma once

#include "rules/arsenal/WeaponData.h"

#include <functional>
#include <string>

/// Four fifths, cut: what the weapon of the day and a part on offer cost.
inline int Discounted(int price) { return static_cast<int>(static_cast<float>(price) * 0.8f); }

bool IsOfTheDay(const WeaponData& weapon);
/// What a weapon costs today, wherever it is sold: less for that of the day, and never more diamonds than for
/// the deal of the shop.
WeaponData::Price LibraryPrice(const WeaponData& weapon);

/// A weapon for a price: `WeaponPurchase{"102", ItemType::Coin, 600}.Make()`.
struct WeaponPurchase {
    std::string weaponID;
    ItemType currency = ItemType::Diamond;
    int price = 0;
    bool equips = false; ///< takes it in hand too, which ends a trial
    bool isLogged = true;
    bool isShown = true; ///< as a reward

    /// Pays and hands the weapon over; one that he has won and left on the map comes from there, for nothing.
    /// False, and nothing changes, when the purse is short, the weapon is owned already, or there is no
    /// price.
    bool Make() const;
};

/// Pays for a level of a part, in the player's words, and then does `upgrade`. False when it was not paid.
bool BuyPeiJian(const std::string& weaponID, const std::string& part, ItemType currency, int price,
                const std::function<void()>& upgrade);
