#include "rules/arsenal/dealing/Readiness.h"

#include "core/MissionId.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

namespace {

constexpr float AboutEqual = 1.25f; ///< so many times a price is still about the same
constexpr int LevelsAhead = 10;

/// A rifle where any weapon will do.
WeaponClassify KindFor(const MissionEntity& mission) {
    return MemberOf<WeaponClassify>(mission.recomWeapon).value_or(WeaponClassify::Sniper);
}

/// Also while it lies on the map as a gift that he has won.
bool IsHis(const WeaponData& weapon) { return weapon.IsUnlock() || Campaign::LevelThatGives(weapon.id); }

/// Of the story, after the furthest level that he has won.
std::vector<FitFor> LevelsToCome() {
    const MissionId last(MissionsManager::Instance()->GetMaxUnlockedLevel()->id);
    std::vector<FitFor> levels;
    for (int i = 0; i < LevelsAhead; ++i) {
        constexpr int each = MissionsManager::LevelsOfChapter;
        const int next = (last.chapter - 1) * each + last.level + i; // counted from 0 through all chapters
        if (const MissionEntity* row =
                ConfigManager::Instance()->GetMissionEntity(next / each + 1, next % each + 1))
            levels.emplace_back(*row);
    }
    return levels;
}

} // namespace

Readiness Readiness::For(const MissionEntity& mission) {
    return With(WeaponTrials::ToFight(mission), mission);
}

Readiness Readiness::With(const WeaponManager::Weapon& weapon, const MissionEntity& mission) {
    const bool isHandedOut = !WeaponTrials::HandedOutIn(mission).empty();
    return {.mission = &mission,
            .weapon = weapon,
            .isHandedOut = isHandedOut,
            .isOwn = weapon == WeaponManager::Instance()->GetWeaponData(weapon->id),
            .wanted = MissionsManager::NowLevelNeedClassify(mission),
            .fit = isHandedOut ? Fit() : Fit::Of(*weapon, mission)};
}

std::vector<Demand> Readiness::Demands() const {
    std::vector<Demand> demands;
    if (!HasRightClass())
        demands.push_back(Demand::Kind);
    const auto isTold = [this](const StatAsked& stat) {
        const float asked = mission->*stat.amount;
        return asked != 0 && (stat.demand != Demand::Zoom || weapon->HasScope()) &&
               (weapon->weaponProperty.*stat.value >= asked || !fit.Meets(stat.demand));
    };
    for (const StatAsked& stat : StatsAsked)
        if (!isHandedOut && HasRightClass() && isTold(stat))
            demands.push_back(stat.demand);
    if (mission->equipHealth != 0)
        demands.push_back(Demand::Health);
    return demands;
}

bool Readiness::IsMet(Demand demand) const {
    if (demand == Demand::Health)
        return IsHealthEnough();
    const auto stat = std::ranges::find(StatsAsked, demand, &StatAsked::demand);
    return fit.Meets(demand) ||
           (stat != StatsAsked.end() && weapon->weaponProperty.*stat->value >= mission->*stat->amount);
}

bool Readiness::IsHealthEnough() const {
    return mission->equipHealth <= static_cast<float>(EquipmentManager::Instance()->GetHPShow());
}

bool Readiness::OwnsOneThatDoes() const {
    const FitFor fitHere(*mission);
    return std::ranges::any_of(WeaponManager::Instance()->All(), [&](const WeaponManager::Weapon& each) {
        return IsHis(*each) && MayReplace(*each) &&
               fitHere.With(*each->weaponEntity, each->weaponProperty).LacksNothing();
    });
}

Readiness::Way Readiness::ToBetter() const {
    if (!fit.LacksNothing() && OwnsOneThatDoes())
        return Way::Weapons;
    if (!IsWeaponEnough()) {
        const std::optional<PartPlan> parts = Parts();
        const std::optional<Choice> other = OtherWeapon();
        if (!parts || (other && parts->InCoins() > AboutEqual * static_cast<float>(other->least)))
            return Way::Weapons;
    } else if (!IsHealthEnough())
        return Way::Gear;
    return isOwn && !IsAtItsBest(*weapon) ? Way::Parts : Way::None;
}

std::optional<PartPlan> Readiness::Parts() const {
    return isOwn && !fit.LacksNothing() ? PartPlan::NextFor(*weapon, *mission) : std::nullopt;
}

/// In a mission for such weapons.
bool Readiness::MayReplace(const WeaponData& other) const {
    return other.weaponEntity->use && other.id != (isOwn ? weapon->id : "") &&
           ServesAs(WeaponManager::GetWeaponClassify(other.id), KindFor(*mission));
}

std::optional<Readiness::Choice> Readiness::OtherWeapon() const {
    struct Offer {
        Choice choice;
        WeaponProperty does;
    };
    const FitFor fitHere(*mission);
    std::vector<Offer> offers;
    int least = std::numeric_limits<int>::max();
    for (const WeaponManager::Weapon& each : WeaponManager::Instance()->All()) {
        const std::optional<PartPlan> parts =
            MayReplace(*each) ? PartPlan::For(*each, fitHere) : std::nullopt;
        if (!parts || (parts->price > 0 && parts->currency != ItemType::Coin))
            continue;
        const bool isHis = IsHis(*each);
        const int coins = isHis ? 0 : LibraryPrice(*each).coin;
        if (coins <= 0 && !isHis) // for diamonds only
            continue;
        const Choice choice{each, coins + parts->price, 0, isHis && parts->parts.empty()};
        offers.push_back({choice, parts->does});
        least = std::min(least, choice.price);
    }
    if (offers.empty())
        return std::nullopt;
    const auto rank = [levels = LevelsToCome(), least](const Offer& offer) {
        const int price = offer.choice.price;
        const auto served = std::ranges::count_if(levels, [&](const FitFor& level) {
            return level.With(*offer.choice.weapon->weaponEntity, offer.does).LacksNothing();
        });
        const bool isDear = static_cast<float>(price) > AboutEqual * static_cast<float>(least);
        return std::tuple(isDear, !offer.choice.isReady, isDear ? 0 : -served, price);
    };
    Choice choice = std::ranges::min_element(offers, {}, rank)->choice;
    choice.least = least;
    return choice;
}

/// One that does is better than any that does not, and else the one that hits harder.
bool Readiness::IsServedBetterBy(const WeaponData& other) const {
    const WeaponData best(*other.weaponEntity, ComponentData::MAX_LEVEL);
    return ServesAs(WeaponManager::GetWeaponClassify(other.id), KindFor(*mission)) &&
           Fit::Of(best, *mission).LacksNothing() &&
           (!fit.LacksNothing() || best.weaponProperty.damage > weapon->weaponProperty.damage);
}
