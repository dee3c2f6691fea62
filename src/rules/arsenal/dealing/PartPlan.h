#pragma once

#include "rules/arsenal/dealing/Fit.h"

/// The cheapest levels of parts that make a weapon enough for a mission. What was paid for costs nothing
/// more.
struct PartPlan {
    /// The first is the next to see to: what lies ready, then what costs least. What the gunsmith has in work
    /// comes last.
    std::vector<ComponentCategory> parts{};
    ItemType currency = ItemType::Coin; ///< tokens, for weapons that grow on them
    int price = 0;                      ///< of all those levels
    int minutes = 0;                    ///< that the gunsmith needs for them; he works on all parts at once
    WeaponProperty does{};              ///< the weapon with them

    /// Nothing where no parts get it so far.
    static std::optional<PartPlan> For(const WeaponData& weapon, const FitFor& mission);
    float InCoins() const; ///< the price, as the token shop changes it
};
