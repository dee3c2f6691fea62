#pragma once

#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartPlan.h"

/// How the player stands before a mission: with which weapon he will fight there, what that and his gear
/// lack, and where he gets better. The map, a loss, and whoever offers parts or rifles ask here.
struct Readiness {
    enum class Way {
        None,    ///< nothing would help
        Parts,   ///< for that weapon, which is his own
        Weapons, ///< to one of the class that the mission wants, or one that will do: his own first
        Gear
    };
    /// A weapon that lacks nothing there, once it has the parts for it.
    struct Choice {
        WeaponManager::Weapon weapon;
        int price = 0;        ///< coins that it takes, parts and all
        int least = 0;        ///< that any would take
        bool isReady = false; ///< his own, as it is
    };

    const MissionEntity* mission; ///< never null, like the weapon
    WeaponManager::Weapon weapon;
    bool isHandedOut = false; ///< by the mission, which was made for it and asks nothing more of it
    bool isOwn = false;
    WeaponClassify wanted{}; ///< the class; his own where any will do
    Fit fit;                 ///< of that weapon, as it is

    static Readiness For(const MissionEntity& mission);
    /// If he fought with that one, and the mission let him.
    static Readiness With(const WeaponManager::Weapon& weapon, const MissionEntity& mission);

    /// Of the weapon and the gear, those that are not 0. Where a figure falls short and that does no harm, it
    /// is none. Of another class's weapon only that it is another.
    std::vector<Demand> Demands() const;
    bool IsMet(Demand demand) const;
    bool HasRightClass() const { return fit.isRightKind; }
    bool IsWeaponEnough() const { return fit.IsEnough(); }
    bool IsHealthEnough() const;

    /// To what he needs, at the least price. Nobody is sent to buy another weapon for the sake of a reload.
    Way ToBetter() const;
    /// As PartPlan::NextFor. Nothing either where the weapon lacks nothing, or isn't his.
    std::optional<PartPlan> Parts() const;
    /// Of those that cost about the least, the one that serves in most of the levels ahead. Nothing where
    /// none will do.
    std::optional<Choice> OtherWeapon() const;
    /// By a weapon at its best.
    bool IsServedBetterBy(const WeaponData& other) const;

private:
    bool OwnsOneThatDoes() const;
    bool MayReplace(const WeaponData& other) const;
};
