/*
 * Compares the player's weapon and gear with a mission and finds the way to what is lacking. For
 * picks the weapon he will fight with, and With puts it together with its Fit, on which the other
 * answers rest. Best runs a PartPlan for every weapon that may serve, adds the price of the weapon
 * itself and ranks what remains. ToBetter turns all this into one direction to send the player.
 */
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

// With the cheapest at 1000, a price of 1250 still counts as the same and 1251 as dear. If the
// cheapest is free, whatever costs something is dear.
constexpr float AboutEqual = 1.25f; ///< so many times a price is still about the same
constexpr int LevelsAhead = 10;

/// Also while it lies on the map as a gift that he has won.
bool IsHis(const WeaponData& weapon) { return weapon.IsUnlock() || Campaign::LevelThatGives(weapon.id); }

/// Of the story, after the furthest level that he has won.
std::vector<FitFor> LevelsToCome() {
    const MissionId last(MissionsManager::Instance()->GetMaxUnlockedLevel()->id);
    std::vector<FitFor> levels;
    for (int i = 0; i < LevelsAhead; ++i) {
        constexpr int each = MissionsManager::LevelsOfChapter;
        // The level is counted from 1, so without i the sum already points to the one after it.
        // With ten levels to a chapter, chapter 2 level 3 gives 13, which turns back into chapter
        // 2 level 4. Past the last row nothing is added, so the list may be shorter.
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
    // For a weapon that the mission hands out, the default Fit passes every test, so neither parts
    // nor another weapon are asked for.
    return {.mission = &mission,
            .weapon = weapon,
            .isHandedOut = isHandedOut,
            .isOwn = weapon == WeaponManager::Instance()->GetWeaponData(weapon->id),
            .wanted = MissionsManager::NowLevelNeedClassify(mission),
            .fit = isHandedOut ? Fit() : Fit::Of(*weapon, mission)};
}

// Another class's weapon gives Kind and none of the four stats, and a handed-out one gives no
// stats either. Health may follow in both cases.
std::vector<Demand> Readiness::Demands() const {
    std::vector<Demand> demands;
    if (!HasRightClass())
        demands.push_back(Demand::Kind);
    const auto isTold = [this](const StatAsked& stat) {
        const float asked = mission->*stat.amount;
        // A figure is told if it is reached or if its shortage hurts. Zoom is left out for a
        // weapon without a scope.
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
    // Fit lets Health pass unseen, so it must be answered before.
    if (demand == Demand::Health)
        return IsHealthEnough();
    const auto stat = std::ranges::find(StatsAsked, demand, &StatAsked::demand);
    // Damage and Range share one answer in Fit, and the plain figure tells which of them is to
    // blame. If 100 damage at 50 metres is asked and the weapon has 100 at 40, it may be too weak,
    // yet Damage is met and Range is not.
    return fit.Meets(demand) ||
           (stat != StatsAsked.end() && weapon->weaponProperty.*stat->value >= mission->*stat->amount);
}

bool Readiness::IsHealthEnough() const {
    return mission->equipHealth <= static_cast<float>(EquipmentManager::Instance()->GetHPShow());
}

// The weapon goes before the gear, and parts that aren't needed come last. Where Best finds
// nothing, the answer is still Weapons.
Readiness::Way Readiness::ToBetter() const {
    if (!IsWeaponEnough()) {
        const std::optional<Choice> best = Best();
        return best && best->weapon == weapon ? Way::Parts : Way::Weapons;
    }
    if (!IsHealthEnough())
        return Way::Gear;
    return isOwn && !IsAtItsBest(*weapon) ? Way::Parts : Way::None;
}

std::optional<PartPlan> Readiness::Parts() const {
    return isOwn && !IsWeaponEnough() ? PartPlan::For(*weapon, *mission) : std::nullopt;
}

std::optional<Readiness::Choice> Readiness::Best() const {
    const FitFor fitHere(*mission);
    std::vector<Choice> choices;
    for (const WeaponManager::Weapon& each : WeaponManager::Instance()->All()) {
        // The weapon in hand is tried whatever its class, but FitFor gives it no plan if the class
        // is wrong.
        const bool mayServe = each == weapon || (each->weaponEntity->use && IsOfKind(*each));
        std::optional<PartPlan> plan = mayServe ? PartPlan::For(*each, fitHere) : std::nullopt;
        const bool isHis = IsHis(*each), takesTokens = plan && plan->currency == ItemType::Token;
        const int coins = isHis ? 0 : LibraryPrice(*each).coin;
        // Another weapon that grows on tokens is passed over, and so is one not his that has no
        // price in coins.
        if (!plan || (takesTokens && each != weapon) || (!isHis && coins <= 0)) // for diamonds only
            continue;
        plan->price += coins;
        choices.push_back({each, std::move(*plan), isHis});
    }
    if (choices.empty())
        return std::nullopt;
    const auto price = [](const Choice& choice) { return choice.plan.InCoins(); };
    const float least = std::ranges::min(choices | std::views::transform(price));
    // The levels are fetched once, when the lambda is made, and not for each choice.
    const auto rank = [&, levels = LevelsToCome()](const Choice& choice) {
        const WeaponEntity& row = *choice.weapon->weaponEntity;
        const bool isDear = price(choice) > AboutEqual * least,
                   mayReload = choice.IsReady() && !fitHere.With(row, choice.plan.does).hasRounds;
        const auto served = std::ranges::count_if(
            levels, [&](const FitFor& level) { return level.With(row, choice.plan.does).IsEnough(); });
        // Compared from left to right, with false before true: about the cheapest, ready now, no
        // reload, most levels served, lowest price. The count is negated because the smallest
        // tuple wins. Of two that need buying, one for 1200 that serves 8 levels beats one for
        // 1000 that serves 5.
        return std::tuple(isDear, !choice.IsReady(), mayReload, isDear ? 0 : -served, price(choice));
    };
    return *std::ranges::min_element(choices, {}, rank);
}

/// That the mission wants: a rifle where any will do.
bool Readiness::IsOfKind(const WeaponData& other) const {
    // Stricter than FitFor, which takes any class where the mission names none.
    return ServesAs(WeaponManager::GetWeaponClassify(other.id),
                    MemberOf<WeaponClassify>(mission->recomWeapon).value_or(WeaponClassify::Sniper));
}

/// One that does is better than any that does not, and else the one that hits harder.
bool Readiness::IsServedBetterBy(const WeaponData& other) const {
    // Built anew from the row with all parts at the top, so the player's own copy keeps its
    // levels. It is held against the present weapon as it is now.
    const WeaponData best(*other.weaponEntity, ComponentData::MAX_LEVEL);
    return IsOfKind(other) && Fit::Of(best, *mission).IsEnough() &&
           (!IsWeaponEnough() || best.weaponProperty.damage > weapon->weaponProperty.damage);
}
