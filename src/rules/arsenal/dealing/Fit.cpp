/*
 * Judges whether a weapon's figures are enough for a mission by what a shortage does in the fight.
 * FitFor reads the mission and its level once, and With then holds any number of weapons or
 * planned upgrades against them. Fit::Of does both for a single weapon.
 */
#include "rules/arsenal/dealing/Fit.h"

#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"

constinit const std::array<StatAsked, 4> StatsAsked{{
    {Demand::Damage, &WeaponProperty::damage, &MissionEntity::damage},
    {Demand::Range, &WeaponProperty::range, &MissionEntity::range},
    {Demand::Zoom, &WeaponProperty::zoomLevels, &MissionEntity::maxZoom},
    {Demand::Clip, &WeaponProperty::clipSize, &MissionEntity::clipSize},
}};

// It goes one way only: where Halloween is wanted, Rpg doesn't serve.
bool ServesAs(WeaponClassify own, WeaponClassify wanted) {
    return own == wanted || (own == WeaponClassify::Halloween && wanted == WeaponClassify::Rpg);
}

Fit Fit::Of(const WeaponData& weapon, const MissionEntity& mission) {
    return FitFor(mission).With(*weapon.weaponEntity, weapon.weaponProperty);
}

// Range has no answer of its own, since too little of it shows only as lost damage. Tier and
// Health aren't judged here and pass.
bool Fit::Meets(Demand demand) const {
    switch (demand) {
    case Demand::Damage:
    case Demand::Range: return isStrong;
    case Demand::Zoom: return isNear;
    case Demand::Clip: return hasRounds;
    case Demand::Kind: return isRightKind;
    default: return true;
    }
}

FitFor::FitFor(const MissionEntity& mission)
    : mission_(&mission), wanted_(MemberOf<WeaponClassify>(mission.recomWeapon)) {
    zoom_ = mission.maxZoom;
    if (const LevelEntity* level = ConfigManager::Instance()->GetLevelEntity(mission.level)) {
        hits_ = level->hits;
        // The level can only lower the asked zoom: 8 asked and 5 in the level gives 5, while 0
        // changes nothing.
        if (level->zoom > 0)
            zoom_ = std::min(zoom_, level->zoom);
    }
}

Fit FitFor::With(const WeaponEntity& weapon, const WeaponProperty& has) const {
    // The flags are looked up by the number of the demand, so their order and that of the enum
    // must stay the same.
    const auto isFree = [free = WeaponManager::GetFreeCheck(weapon)](Demand demand) {
        return free.at(static_cast<std::size_t>(demand));
    };
    const WeaponClassify own = MemberOf<WeaponClassify>(weapon.weaponType).value_or(WeaponClassify::Sniper);
    const float damage = has.DamageAt(isFree(Demand::Range) ? 0 : mission_->range);
    // Damage of 0 or less must end here, before it becomes a divisor below.
    const bool doesAny = hits_ == 0 || damage <= 0 || isFree(Demand::Damage);
    const float hits = static_cast<float>(hits_);
    // If 100 is asked and the weapon does 80, one hit becomes ceil(1.25) = 2 shots. That is over
    // the limit of 1 * 3 / 2 = 1, so it is too weak. With four hits it takes 5, within the limit
    // of 6. More damage than asked never brings the shots below the hits.
    const int shots =
        doesAny ? 1 : static_cast<int>(std::ceil(hits * std::max(1.f, mission_->damage / damage)));
    return {.isRightKind = !wanted_ || ServesAs(own, *wanted_),
            .isStrong = doesAny || shots <= hits_ * 3 / 2, // which only a boss can make more than one
            .shots = shots,
            .isNear = has.zoomLevels >= zoom_ || isFree(Demand::Zoom),
            .hasRounds = has.clipSize >= mission_->clipSize || isFree(Demand::Clip)};
}
