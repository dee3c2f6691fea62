#pragma once

#include "engine/base/Date.h"
#include "rules/arsenal/WeaponData.h"

/// The next level of one part: what it adds, what it costs, and whether it is being waited for.
struct PartStep {
    /// How it can be had.
    enum class State { Coins, Diamonds, CoinsOrDiamonds, Waiting, Ready, Best };

    WeaponProperty gain; ///< all 0 when there is no next level, like the prices
    int coinCost = 0, tokenCost = 0, diamCost = 0;
    int waitTime = 0;             ///< minutes, as the table has them
    int accCost = 0;              ///< diamonds that end all of that wait
    std::optional<Date> nextTime; ///< when its wait ends; long ago for one that cannot be read

    static PartStep Of(const WeaponData& weapon, ComponentCategory part);

    State StateAt(Date now) const;
    int FinishPrice(Date now) const; ///< diamonds: falls with the time that is left
    /// Tokens stand in where a level has no price in coins.
    ItemType Currency() const { return coinCost > 0 ? ItemType::Coin : ItemType::Token; }
    int Price() const { return coinCost > 0 ? coinCost : tokenCost; }
};

/// Whether a gift, a film or a discount may bring a part's next level. Not while one that was paid for is
/// waited for, or lies ready; and never for a weapon that the player does not own.
bool MayOffer(const WeaponData& weapon, ComponentCategory part);

bool IsAtItsBest(const WeaponData& weapon); ///< there is no better part for it

/// Whether a part that was paid for waits to be fitted.
bool HasReadyPart(const WeaponData& weapon, Date now);

inline constexpr std::array AllParts{ComponentCategory::muffler, ComponentCategory::ammo,
                                     ComponentCategory::body,    ComponentCategory::clip,
                                     ComponentCategory::muzzle,  ComponentCategory::scope};

/// Whether one of the part's levels to come raises that value.
bool CanRaise(const WeaponData& weapon, ComponentCategory part, float WeaponProperty::*value);

/// A film raises a part by a level, where one may be offered: three times a day, and each part of a weapon
/// once.
namespace FilmUpgrades {

constexpr int Placement = -25;
bool AreLeft(); ///< for some part
bool IsAllowed(const WeaponData& weapon, ComponentCategory part);
void Count(std::string_view weaponID, ComponentCategory part);

} // namespace FilmUpgrades
