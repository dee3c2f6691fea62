#include "rules/arsenal/dealing/Readiness.h"

#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/progress/MissionsManager.h"

Readiness Readiness::For(const MissionEntity& mission) {
    const MissionsManager& missions = *MissionsManager::Instance();
    const WeaponManager::Weapon weapon = WeaponTrials::ToFight(mission);
    return {.mission = &mission,
            .weapon = weapon,
            .isHandedOut = !WeaponTrials::HandedOutIn(mission).empty(),
            .isOwn = weapon == WeaponManager::Instance()->GetWeaponData(weapon->id),
            .wanted = MissionsManager::NowLevelNeedClassify(mission),
            .now = missions.ContrastWeaponAndChapterData(mission),
            .atBest = missions.ContrastWeaponMaxAndChapterData(mission)};
}

std::vector<Demand> Readiness::Demands() const {
    std::vector<Demand> demands;
    if (!HasRightClass())
        demands.push_back(Demand::Kind);
    for (const StatAsked& stat : StatsAsked)
        if (!isHandedOut && HasRightClass() && mission->*stat.amount != 0 &&
            (stat.demand != Demand::Zoom || weapon->HasScope()))
            demands.push_back(stat.demand);
    if (mission->equipHealth != 0)
        demands.push_back(Demand::Health);
    return demands;
}

bool Readiness::CanWeaponBeEnough() const {
    return std::ranges::all_of(StatsAsked,
                               [this](const StatAsked& stat) { return IsReachable(stat.demand); });
}

bool Readiness::OwnsOneThatDoes() const {
    return !IsWeaponEnough() &&
           std::ranges::any_of(WeaponManager::Instance()->All(), [this](const WeaponManager::Weapon& own) {
               return own->IsUnlock() && Meets(*own, *mission);
           });
}

Readiness::Way Readiness::ToBetter() const {
    if (!isHandedOut && (!HasRightClass() || !CanWeaponBeEnough() || OwnsOneThatDoes()))
        return Way::Weapons;
    if (IsWeaponEnough() && !IsHealthEnough())
        return Way::Gear;
    return isOwn && !IsAtItsBest(*weapon) ? Way::Parts : Way::None;
}

WeaponManager::Weapon Readiness::WeaponToChoose() const {
    std::vector<WeaponManager::Weapon> fitting = WeaponManager::Instance()->All();
    std::erase_if(fitting, [this](const WeaponManager::Weapon& each) {
        return !each->weaponEntity->use || !CanMeet(*each->weaponEntity, *mission);
    });
    const int chapter = MissionsManager::Instance()->GetPassMaxChapter();
    const auto dearness = [this, chapter](const WeaponManager::Weapon& each) {
        const WeaponProperty parts = PriceToMeet(*each, *mission);
        const int coins = each->IsUnlock() ? 0 : LibraryPrice(*each).coin;
        const bool isForCoins = (each->IsUnlock() || coins > 0) && parts.tokenCost == 0;
        return std::tuple(!isForCoins, !each->IsUnlock() && each->GetLevel() > chapter,
                          static_cast<float>(coins) + parts.coinCost);
    };
    return fitting.empty() ? nullptr : *std::ranges::min_element(fitting, {}, dearness);
}

std::vector<ComponentCategory> Readiness::PartsToBetter() const {
    return isOwn ? NeededParts(*weapon, now, *mission) : std::vector<ComponentCategory>();
}

/// One that does is better than any that does not, and else the one that hits harder.
bool Readiness::IsServedBetterBy(const WeaponData& other) const {
    const float damage = WeaponData(*other.weaponEntity, ComponentData::MAX_LEVEL).weaponProperty.damage;
    return CanMeet(*other.weaponEntity, *mission) &&
           (!IsWeaponEnough() || damage > weapon->weaponProperty.damage);
}
