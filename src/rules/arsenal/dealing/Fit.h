#pragma once

#include "rules/arsenal/WeaponData.h"

struct MissionEntity;

/// What a mission may ask for. MissionsManager answers its flags in the order of the first six.
enum class Demand { Tier, Damage, Range, Zoom, Clip, Health, Kind };

/// A value of a weapon, and how much of it a mission asks for.
struct StatAsked {
    Demand demand;
    float WeaponProperty::*value;
    float MissionEntity::*amount;
};
extern const std::array<StatAsked, 4> StatsAsked; ///< in the order of their demands

/// Whether a weapon is good enough for a mission. Whoever has to know asks here: what a figure lacks counts
/// by what that does in the fight. Too little range takes a fifth of the damage, so it does nothing where
/// enough is left; and a scope is good enough where those who have to fall stand near.
struct Fit {
    bool isRightKind = true;
    bool isStrong = true;  ///< one shot fells each who has to fall; a boss takes several of any weapon
    int shots = 1;         ///< that each of them takes, into the body
    bool isNear = true;    ///< or they look small in the scope
    bool hasRounds = true; ///< or a reload may be added, for which nobody needs another weapon

    static Fit Of(const WeaponData& weapon, const MissionEntity& mission);

    bool IsEnough() const { return isRightKind && isStrong && isNear; }
    bool Meets(Demand demand) const; ///< or its shortage does no harm
};

/// What a mission takes, for who tries many weapons and parts on it.
class FitFor {
public:
    FitFor(const MissionEntity& mission);
    Fit With(const WeaponEntity& weapon, const WeaponProperty& has) const;

private:
    const MissionEntity* mission_;
    std::optional<WeaponClassify> wanted_; ///< nothing where any will do
    float zoom_ = 0; ///< with which nobody who has to fall looks small, or else what is asked
    int hits_ = 1;   ///< that fell whoever has to fall, with the damage that is asked
};

/// Where a mission wants a launcher, that of a festival serves as well.
bool ServesAs(WeaponClassify own, WeaponClassify wanted);
