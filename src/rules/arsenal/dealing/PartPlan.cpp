#include "rules/arsenal/dealing/PartPlan.h"

#include "core/TimeMgr.h"
#include "data/records/ArsenalRecords.h"
#include "rules/arsenal/dealing/PartStep.h"

#include <functional>

namespace {

/// Scope and clip come first, since nothing else raises what they do. The muffler changes no figure.
constexpr std::array Raised{ComponentCategory::scope, ComponentCategory::clip, ComponentCategory::ammo,
                            ComponentCategory::muzzle, ComponentCategory::body};
constexpr std::size_t Alone = 2;
using Levels = std::array<int, Raised.size()>;

struct Part {
    std::vector<WeaponProperty> steps; ///< still to come, each with its price
    WeaponProperty behind;             ///< what all steps of the parts behind this one add together
};

/// Goes through all that parts can do together. It leaves off where that gets dearer than what it has found,
/// and where it leads nowhere.
struct Search {
    const std::function<bool(const WeaponProperty&)>& isEnough;
    std::array<Part, Raised.size()> parts{};
    float least = std::numeric_limits<float>::max();
    Levels found{};
    WeaponProperty does{};

    void Try(std::size_t index, WeaponProperty now, Levels levels, float price) {
        if (isEnough(now)) {
            least = price, found = levels, does = now;
            return;
        }
        if (index == parts.size())
            return;
        const Part& part = parts.at(index);
        for (std::size_t step = 0; price < least; ++step) {
            if (isEnough(WeaponProperty(now) += part.behind)) {
                Try(index + 1, now, levels, price);
                if (index < Alone)
                    return;
            }
            if (step == part.steps.size())
                return;
            now += part.steps[step];
            price += part.steps[step].coinCost + part.steps[step].tokenCost;
            ++levels.at(index);
        }
    }
};

std::vector<WeaponProperty> StepsOf(const WeaponData& weapon, ComponentCategory part) {
    const auto data = std::ranges::find(weapon.lstComponent, NameOf(part), &ComponentData::category);
    if (data == weapon.lstComponent.end())
        return {};
    const int level = std::min(weapon.upgradeData->GetLevelByName(data->category), ComponentData::MAX_LEVEL);
    std::vector<WeaponProperty> steps(data->steps.begin() + level, data->steps.end());
    if (!steps.empty() && !weapon.GetWaitTime(part).empty())
        steps.front().coinCost = steps.front().tokenCost = 0;
    return steps;
}

/// By the order in which they are seen to.
int Turn(const WeaponData& weapon, ComponentCategory part) {
    const PartStep step = PartStep::Of(weapon, part);
    switch (step.StateAt(TimeMgr::Instance()->NowTime())) {
    case PartStep::State::Ready: return 0;
    case PartStep::State::Waiting: return std::numeric_limits<int>::max();
    default: return step.Price();
    }
}

std::optional<PartPlan> Cheapest(const WeaponData& weapon,
                                 const std::function<bool(const WeaponProperty&)>& isEnough) {
    Search search{.isEnough = isEnough};
    WeaponProperty behind;
    for (std::size_t i = Raised.size(); i-- > 0;) {
        search.parts.at(i) = {StepsOf(weapon, Raised.at(i)), behind};
        for (const WeaponProperty& step : search.parts.at(i).steps)
            behind += step;
    }
    search.Try(0, weapon.weaponProperty, {}, 0);
    if (search.least == std::numeric_limits<float>::max())
        return std::nullopt;
    PartPlan plan{.price = static_cast<int>(search.least), .does = search.does};
    for (std::size_t i = 0; i < Raised.size(); ++i)
        if (search.found.at(i) > 0) {
            plan.parts.push_back(Raised.at(i));
            if (search.parts.at(i).steps.back().tokenCost > 0)
                plan.currency = ItemType::Token;
        }
    std::ranges::stable_sort(plan.parts, {}, [&](ComponentCategory part) { return Turn(weapon, part); });
    return plan;
}

} // namespace

std::optional<PartPlan> PartPlan::For(const WeaponData& weapon, const FitFor& mission) {
    return Cheapest(weapon, [&](const WeaponProperty& does) {
        return mission.With(*weapon.weaponEntity, does).LacksNothing();
    });
}

std::optional<PartPlan> PartPlan::NextFor(const WeaponData& weapon, const MissionEntity& mission) {
    const FitFor fit(mission);
    if (fit.With(*weapon.weaponEntity, weapon.weaponProperty).IsEnough())
        return For(weapon, fit);
    return Cheapest(
        weapon, [&](const WeaponProperty& does) { return fit.With(*weapon.weaponEntity, does).IsEnough(); });
}

float PartPlan::InCoins() const {
    constexpr float coinsForToken = 20'000.f / 3000;
    return static_cast<float>(price) * (currency == ItemType::Token ? coinsForToken : 1);
}
