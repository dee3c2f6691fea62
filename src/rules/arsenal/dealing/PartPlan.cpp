#include "rules/arsenal/dealing/PartPlan.h"

#include "core/TimeMgr.h"
#include "data/records/ArsenalRecords.h"
#include "rules/arsenal/dealing/PartStep.h"

namespace {

/// The scope comes first, since nothing else raises what it does. Nobody needs more rounds, and the muffler
/// changes no figure.
constexpr std::array Raised{ComponentCategory::scope, ComponentCategory::ammo, ComponentCategory::muzzle,
                            ComponentCategory::body};
using Levels = std::array<int, Raised.size()>;

struct Part {
    std::vector<WeaponProperty> steps; ///< still to come, each with its price
    WeaponProperty behind;             ///< what all steps of the parts behind this one add together
};

/// Goes through all that parts can do together. It leaves off where that gets dearer than what it has found,
/// and where it leads nowhere.
struct Search {
    const WeaponEntity& weapon;
    const FitFor& mission;
    std::array<Part, Raised.size()> parts{};
    float least = std::numeric_limits<float>::max();
    Levels found{};
    WeaponProperty does{};

    bool IsEnough(const WeaponProperty& now) const { return mission.With(weapon, now).IsEnough(); }

    void Try(std::size_t index, WeaponProperty now, Levels levels, float price) {
        if (IsEnough(now)) {
            least = price, found = levels, does = now;
            return;
        }
        if (index == parts.size())
            return;
        const Part& part = parts.at(index);
        for (std::size_t step = 0; price < least; ++step) {
            if (IsEnough(WeaponProperty(now) += part.behind)) {
                Try(index + 1, now, levels, price);
                if (index == 0)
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

auto Find(const WeaponData& weapon, ComponentCategory part) {
    return std::ranges::find(weapon.lstComponent, NameOf(part), &ComponentData::category);
}

std::vector<WeaponProperty> StepsOf(const WeaponData& weapon, ComponentCategory part) {
    const auto data = Find(weapon, part);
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

/// Until its next levels are fitted: one after the other, and of the one in work only what is left.
int MinutesFor(const WeaponData& weapon, ComponentCategory part, int levels) {
    const PartStep step = PartStep::Of(weapon, part);
    double minutes = 0;
    if (step.nextTime)
        minutes = std::max(0., std::ceil(step.nextTime->SecondsSince(TimeMgr::Instance()->NowTime()) / 60));
    for (int ahead = step.nextTime ? 1 : 0; ahead < levels; ++ahead)
        minutes += weapon.WaitOf(*Find(weapon, part), ahead);
    return static_cast<int>(minutes);
}

} // namespace

std::optional<PartPlan> PartPlan::For(const WeaponData& weapon, const FitFor& mission) {
    Search search{.weapon = *weapon.weaponEntity, .mission = mission};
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
        if (const int levels = search.found.at(i); levels > 0) {
            plan.parts.push_back(Raised.at(i));
            plan.minutes = std::max(plan.minutes, MinutesFor(weapon, Raised.at(i), levels));
            if (search.parts.at(i).steps.back().tokenCost > 0)
                plan.currency = ItemType::Token;
        }
    std::ranges::stable_sort(plan.parts, {}, [&](ComponentCategory part) { return Turn(weapon, part); });
    return plan;
}

float PartPlan::InCoins() const {
    constexpr float coinsForToken = 20'000.f / 3000;
    return static_cast<float>(price) * (currency == ItemType::Token ? coinsForToken : 1);
}
