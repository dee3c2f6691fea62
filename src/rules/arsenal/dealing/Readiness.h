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
    /// A weapon, and what makes it enough there.
    struct Choice {
        WeaponManager::Weapon weapon;
        PartPlan plan; ///< its price is that of weapon and parts
        bool isOwn = false;

        bool IsReady() const { return isOwn && plan.parts.empty(); }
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

    /// To what he needs. Where he needs nothing, his own weapon may still get better parts.
    Way ToBetter() const;
    /// Until that weapon is enough, as PartPlan::For. Nothing either where it is, or isn't his.
    std::optional<PartPlan> Parts() const;
    /// The cheapest way to a weapon that is enough, be it this one: one of his own costs nothing. Of those
    /// that cost about the same, the one that serves in most of the levels ahead. Nothing where none will do.
    std::optional<Choice> Best() const;
    /// By a weapon at its best.
    bool IsServedBetterBy(const WeaponData& other) const;

private:
    bool IsOfKind(const WeaponData& other) const;
};
