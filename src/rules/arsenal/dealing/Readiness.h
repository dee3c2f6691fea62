#pragma once

#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"

/// How the player stands before a mission: with which weapon he will fight there, what that and his gear
/// lack, and where he gets better. The map, a loss, and whoever offers parts or rifles ask here.
struct Readiness {
    enum class Way {
        None,    ///< nothing would help
        Parts,   ///< for that weapon, which is his own
        Weapons, ///< to one of the class that the mission wants, or one that will do: his own first
        Gear
    };

    const MissionEntity* mission; ///< never null, like the weapon
    WeaponManager::Weapon weapon;
    bool isHandedOut = false; ///< by the mission, which was made for it and asks nothing more of it
    bool isOwn = false;
    WeaponClassify wanted{}; ///< the class; his own where any will do
    DemandCheck now, atBest; ///< atBest: with all parts at their top

    static Readiness For(const MissionEntity& mission);

    /// Of the weapon and the gear, those that are not 0. Of another class's weapon only that it is another.
    std::vector<Demand> Demands() const;
    bool IsReachable(Demand demand) const { return IsMet(now, demand) || IsMet(atBest, demand); }
    bool HasRightClass() const {
        return isHandedOut || WeaponManager::GetWeaponClassify(weapon->id) == wanted;
    }
    bool IsWeaponEnough() const { return IsStrongEnough(now); }
    bool CanWeaponBeEnough() const;
    bool IsHealthEnough() const { return IsMet(now, Demand::Health); }
    bool OwnsOneThatDoes() const; ///< as it is, while the one in hand falls short

    Way ToBetter() const;
    std::vector<ComponentCategory> PartsToBetter() const; ///< that help, as NeededParts has them
    /// The one that will do for the least, with its parts, and rather none that is meant for later. Null
    /// where none will.
    WeaponManager::Weapon WeaponToChoose() const;
    /// By a weapon at its best.
    bool IsServedBetterBy(const WeaponData& other) const;
};
