#pragma once

#include "rules/arsenal/dealing/Fit.h"

/// The cheapest levels of parts that make a weapon good enough. What was paid for costs nothing more.
struct PartPlan {
    /// The first is the next to see to: what lies ready, then what costs least. What the gunsmith has in work
    /// comes last.
    std::vector<ComponentCategory> parts{};
    ItemType currency = ItemType::Coin; ///< tokens, for weapons that grow on them
    int price = 0;                      ///< of all those levels
    WeaponProperty does{};              ///< the weapon with them

    /// Until it lacks nothing in a mission. Nothing where no parts get it so far.
    static std::optional<PartPlan> For(const WeaponData& weapon, const FitFor& mission);
    /// What comes first: until it is enough there, and where it is, until it needs no reload.
    static std::optional<PartPlan> NextFor(const WeaponData& weapon, const MissionEntity& mission);
    float InCoins() const; ///< the price, as the token shop changes it
};
