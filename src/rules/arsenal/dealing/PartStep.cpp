/*
 * Reads the next level of a weapon's part as a snapshot and tells from it how that level can be
 * had. Of gathers gain, prices and the end of a wait; StateAt and FinishPrice then need nothing
 * but the time. The other functions ask the weapon directly what is still to come. For films,
 * IsAllowed has to be asked before Count, which books one without checking.
 */
#include "rules/arsenal/dealing/PartStep.h"

#include "app/GameManager.h"
#include "core/GameUtil.h"
#include "data/records/ArsenalRecords.h"

PartStep PartStep::Of(const WeaponData& weapon, ComponentCategory part) {
    // At the top level all prices become 0, which StateAt later reads as Best.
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

// A wait goes before any price, since that level is already paid for. At the very moment it ends
// the part is Ready.
PartStep::State PartStep::StateAt(Date now) const {
    if (nextTime)
        return *nextTime > now ? State::Waiting : State::Ready;
    if (coinCost > 0 && diamCost > 0)
        return State::CoinsOrDiamonds;
    // Tokens count as Coins here, and a level with both tokens and diamonds gets this answer too.
    if (Price() > 0)
        return State::Coins;
    return diamCost > 0 ? State::Diamonds : State::Best;
}

int PartStep::FinishPrice(Date now) const {
    if (!nextTime || waitTime <= 0)
        return accCost;
    // With 30 of 60 minutes left and a full price of 30, the share is 0.5 and the price 15 + 1 =
    // 16. The added 1 keeps the last seconds from being free, and the outer minimum keeps the
    // start from costing 31.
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

bool CanRaise(const WeaponData& weapon, ComponentCategory part, float WeaponProperty::*value) {
    const auto data = std::ranges::find(weapon.lstComponent, NameOf(part), &ComponentData::category);
    if (data == weapon.lstComponent.end())
        return false;
    // The level reached is also the index of the next step, so at level 2 the search starts with
    // steps[2].
    const int level = std::min(weapon.upgradeData->GetLevelByName(data->category), ComponentData::MAX_LEVEL);
    return std::any_of(data->steps.begin() + level, data->steps.end(),
                       [&](const WeaponProperty& step) { return step.*value > 0; });
}

namespace {

constexpr int FilmsADay = 3;

// Count writes this text and IsAllowed looks for it, so both must build it here. It may not
// contain the bar that separates the entries.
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

// Record and counter belong together: the first bars this part from another film, the second uses
// up one of the day's three.
void FilmUpgrades::Count(std::string_view weaponID, ComponentCategory part) {
    GameManager& game = *GameManager::Instance();
    game.TodayUpgradedRecordByVideo.Set(game.TodayUpgradedRecordByVideo.Get() + "|" +
                                        FilmEntry(weaponID, part));
    game.TodayUpgradedTimeByVideo.Set(game.TodayUpgradedTimeByVideo.Get() + 1);
}
