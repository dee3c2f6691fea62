#include "rules/arsenal/dealing/PartStep.h"

#include "app/GameManager.h"
#include "core/GameUtil.h"
#include "core/TimeMgr.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "rules/arsenal/WeaponManager.h"

constinit const std::array<StatAsked, 4> StatsAsked{{
    {Demand::Damage, &WeaponProperty::damage, &MissionEntity::damage},
    {Demand::Range, &WeaponProperty::range, &MissionEntity::range},
    {Demand::Zoom, &WeaponProperty::zoomLevels, &MissionEntity::maxZoom},
    {Demand::Clip, &WeaponProperty::clipSize, &MissionEntity::clipSize},
}};

PartStep PartStep::Of(const WeaponData& weapon, ComponentCategory part) {
    const WeaponProperty next = weapon.GetNextLevelData(part).value_or(WeaponProperty());
    const std::string end = weapon.GetWaitTime(part);
    return {.gain = next,
            .coinCost = static_cast<int>(next.coinCost),
            .tokenCost = static_cast<int>(next.tokenCost),
            .diamCost = static_cast<int>(next.diamCost),
            .waitTime = static_cast<int>(next.waitTime),
            .accCost = static_cast<int>(next.accCost),
            .nextTime = end.empty() ? std::nullopt : std::optional(GameUtil::ToDateTime(end))};
}

PartStep::State PartStep::StateAt(Date now) const {
    if (nextTime)
        return *nextTime > now ? State::Waiting : State::Ready;
    if (coinCost > 0 && diamCost > 0)
        return State::CoinsOrDiamonds;
    if (Price() > 0)
        return State::Coins;
    return diamCost > 0 ? State::Diamonds : State::Best;
}

int PartStep::FinishPrice(Date now) const {
    if (!nextTime || waitTime <= 0)
        return accCost;
    const double share = std::clamp(nextTime->SecondsSince(now) / waitTime / 60, 0.0, 1.0);
    return std::min(accCost, static_cast<int>(share * accCost) + 1);
}

bool MayOffer(const WeaponData& weapon, ComponentCategory part) {
    return weapon.IsUnlock() && weapon.GetNextLevelData(part) && weapon.GetWaitTime(part).empty();
}

bool IsAtItsBest(const WeaponData& weapon) {
    return std::ranges::none_of(
        AllParts, [&](ComponentCategory part) { return weapon.GetNextLevelData(part).has_value(); });
}

bool HasReadyPart(const WeaponData& weapon, Date now) {
    return std::ranges::any_of(AllParts, [&](ComponentCategory part) {
        return PartStep::Of(weapon, part).StateAt(now) == PartStep::State::Ready;
    });
}

bool IsMet(const DemandCheck& check, Demand demand) {
    const auto index = static_cast<std::size_t>(demand);
    return index >= check.size() || check[index];
}

bool IsStrongEnough(const DemandCheck& check) {
    return std::ranges::all_of(StatsAsked, [&](const StatAsked& stat) { return IsMet(check, stat.demand); });
}

namespace {

bool IsEnough(const WeaponData& weapon, const MissionEntity& mission, const StatAsked& stat) {
    return weapon.weaponProperty.*stat.value >= mission.*stat.amount ||
           WeaponManager::GetFreeCheck(*weapon.weaponEntity).at(static_cast<std::size_t>(stat.demand));
}

/// The part whose next level brings the most of it for its price.
std::optional<ComponentCategory> BestPart(const WeaponData& weapon, const StatAsked& stat) {
    std::optional<ComponentCategory> best;
    float most = 0;
    for (const ComponentCategory part : AllParts) {
        if (!CanRaise(weapon, part, stat.demand))
            continue;
        const PartStep step = PartStep::Of(weapon, part);
        const float worth = (step.gain.*stat.value + 0.01f) / static_cast<float>(step.Price() + 1);
        if (worth > most)
            best = part, most = worth;
    }
    return best;
}

} // namespace

bool Meets(const WeaponData& weapon, const MissionEntity& mission) {
    return WeaponManager::GetWeaponClassify(weapon.id) ==
               MemberOf<WeaponClassify>(mission.recomWeapon).value_or(WeaponClassify::Sniper) &&
           std::ranges::all_of(StatsAsked,
                               [&](const StatAsked& stat) { return IsEnough(weapon, mission, stat); });
}

bool CanMeet(const WeaponEntity& weapon, const MissionEntity& mission) {
    return Meets(WeaponData(weapon, ComponentData::MAX_LEVEL), mission);
}

WeaponProperty PriceToMeet(const WeaponData& weapon, const MissionEntity& mission) {
    WeaponProperty price;
    if (!CanMeet(*weapon.weaponEntity, mission))
        return price;
    WeaponData better = weapon;
    better.upgradeData = std::make_shared<UpgradeData>(*weapon.upgradeData);
    for (const StatAsked& stat : StatsAsked)
        while (!IsEnough(better, mission, stat)) {
            const std::optional<ComponentCategory> part = BestPart(better, stat);
            if (!part) // the same gains in another order may add up to a hair less
                break;
            const PartStep step = PartStep::Of(better, *part);
            (step.Currency() == ItemType::Coin ? price.coinCost : price.tokenCost) +=
                static_cast<float>(step.Price());
            better.weaponProperty += step.gain;
            better.upgradeData->Upgrade(NameOf(*part));
        }
    return price;
}

bool CanRaise(const WeaponData& weapon, ComponentCategory part, Demand demand) {
    const auto stat = std::ranges::find(StatsAsked, demand, &StatAsked::demand);
    const auto data = std::ranges::find(weapon.lstComponent, NameOf(part), &ComponentData::category);
    if (stat == StatsAsked.end() || data == weapon.lstComponent.end())
        return false;
    const int level = std::min(weapon.upgradeData->GetLevelByName(data->category), ComponentData::MAX_LEVEL);
    return std::any_of(data->steps.begin() + level, data->steps.end(),
                       [&](const WeaponProperty& step) { return step.*stat->value > 0; });
}

std::vector<ComponentCategory> NeededParts(const WeaponData& weapon, const DemandCheck& check) {
    using enum ComponentCategory;
    std::vector<ComponentCategory> needed;
    for (const ComponentCategory part : {scope, clip, ammo, muzzle, body})
        if (std::ranges::any_of(StatsAsked, [&](const StatAsked& stat) {
                return !IsMet(check, stat.demand) && CanRaise(weapon, part, stat.demand);
            }))
            needed.push_back(part);
    const Date now = TimeMgr::Instance()->NowTime();
    std::ranges::stable_sort(needed, {}, [&](ComponentCategory part) {
        const PartStep step = PartStep::Of(weapon, part);
        switch (step.StateAt(now)) {
        case PartStep::State::Ready: return 0;
        case PartStep::State::Waiting: return std::numeric_limits<int>::max();
        default: return step.Price();
        }
    });
    return needed;
}

std::vector<ComponentCategory> NeededParts(const WeaponData& weapon, DemandCheck check,
                                           const MissionEntity& mission) {
    const auto isInWork = [&](ComponentCategory part) {
        return PartStep::Of(weapon, part).StateAt(TimeMgr::Instance()->NowTime()) == PartStep::State::Waiting;
    };
    std::vector<ComponentCategory> needed = NeededParts(weapon, check);
    WeaponProperty then = weapon.weaponProperty;
    for (const ComponentCategory part : AllParts)
        if (isInWork(part))
            then += PartStep::Of(weapon, part).gain;
    for (const StatAsked& stat : StatsAsked)
        if (!IsMet(check, stat.demand) && then.*stat.value >= mission.*stat.amount)
            check[static_cast<std::size_t>(stat.demand)] = true;
    if (const auto others = NeededParts(weapon, check); !others.empty())
        return others;
    std::erase_if(needed, std::not_fn(isInWork)); // it only has to be awaited
    return needed;
}

namespace {

constexpr int FilmsADay = 3;

std::string FilmEntry(std::string_view weaponID, ComponentCategory part) {
    return std::string(weaponID) + "_" + std::string(NameOf(part));
}

} // namespace

bool FilmUpgrades::AreLeft() { return GameManager::Instance()->TodayUpgradedTimeByVideo.Get() < FilmsADay; }

bool FilmUpgrades::IsAllowed(const WeaponData& weapon, ComponentCategory part) {
    const auto today = GameUtil::ToListString(GameManager::Instance()->TodayUpgradedRecordByVideo.Get(), '|');
    return MayOffer(weapon, part) && AreLeft() &&
           std::ranges::find(today, FilmEntry(weapon.id, part)) == today.end();
}

void FilmUpgrades::Count(std::string_view weaponID, ComponentCategory part) {
    GameManager& game = *GameManager::Instance();
    game.TodayUpgradedRecordByVideo.Set(game.TodayUpgradedRecordByVideo.Get() + "|" +
                                        FilmEntry(weaponID, part));
    game.TodayUpgradedTimeByVideo.Set(game.TodayUpgradedTimeByVideo.Get() + 1);
}
