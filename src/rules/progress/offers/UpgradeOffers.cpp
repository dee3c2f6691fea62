/*
 * Chooses the parts of the weapon in hand that can be offered for a raise, and books those that
 * are given. The state lies in two stored values of GameManager: UpgradedPartsName, a text with
 * one entry for each raised part, and IsFreeUpgraded. Draw reads both, Give adds an entry and
 * raises the part, and Take also marks the free one as used.
 */
#include "rules/progress/offers/UpgradeOffers.h"

#include "app/GameManager.h"
#include "core/GameUtil.h"
#include "engine/files/Preferences.h"
#include "host/VXRSDK.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/progress/MissionsManager.h"

namespace UpgradeOffers {
namespace {

using enum ComponentCategory;

constexpr std::array Offered{ammo, body, clip, muzzle, scope};
constexpr int PartsADay = 3;

std::string EntryOf(ComponentCategory part) {
    return WeaponManager::Instance()->GetCurWeaponID() + std::string(NameOf(part));
}

/// "|101clip|101ammo"
std::string Today() { return GameManager::Instance()->UpgradedPartsName.Get(); }

} // namespace

bool IsFree() { return GameManager::Instance()->IsFreeUpgraded.Get() == 0; }

bool CanGrow(ComponentCategory part) {
    return MayOffer(*WeaponManager::Instance()->GetCurWeaponData(), part);
}

bool IsMaxLevel() { return std::ranges::none_of(Offered, CanGrow); }

// For weapon 101, "|101clip|101ammo|102body" counts as 2.
int CheckCurWeaponUpgradeTimes() {
    const std::string weapon = WeaponManager::Instance()->GetCurWeaponID();
    return static_cast<int>(
        std::ranges::count_if(GameUtil::ToListString(Today(), '|'),
                              [&](const std::string& entry) { return entry.starts_with(weapon); }));
}

// Empty once the weapon has had its three parts, or before the mission of showUpgradeLevelId is
// passed.
Parts Draw() {
    if (CheckCurWeaponUpgradeTimes() >= PartsADay ||
        !MissionsManager::Instance()->CheckMissionPass(1, GameManager::Instance()->showUpgradeLevelId))
        return {};
    const bool isClipFirst =
        CanRaise(*WeaponManager::Instance()->GetCurWeaponData(), clip, &WeaponProperty::clipSize);
    Parts candidates, offers;
    // A clip that comes first skips the lot and goes straight into the offers.
    for (const ComponentCategory part : Offered)
        if (CanGrow(part) && Today().find(EntryOf(part)) == std::string::npos)
            (part == clip && isClipFirst ? offers : candidates).push_back(part);
    // While the free one is left the limit is 1, so a clip that came first is then the only offer.
    // Each drawn part leaves the candidates, so none is offered twice.
    while (std::ssize(offers) < (IsFree() ? 1 : PartsADay) && !candidates.empty()) {
        offers.push_back(*(candidates.begin() + GameUtil::GetRandom(0, static_cast<int>(candidates.size()))));
        std::erase(candidates, offers.back());
    }
    return offers;
}

void Give(ComponentCategory part) {
    const Preferences::OneFlush together;
    GameManager::Instance()->UpgradedPartsName.Set(Today() + "|" + EntryOf(part));
    WeaponManager::Instance()->GetCurWeaponData()->Upgrade(part);
}

void Take(ComponentCategory part) {
    // Opened before Give, to span the flag as well as the entry and the raise.
    const Preferences::OneFlush together;
    Give(part);
    GameManager::Instance()->IsFreeUpgraded.Set(1);
}

Parts GetUpPartList(const MissionEntity& mission) {
    const Readiness ready = Readiness::For(mission);
    // Without a plan the list starts empty, and only the clip can still join it.
    Parts parts = ready.Parts().value_or(PartPlan()).parts;
    if (ready.isOwn && !ready.fit.hasRounds && CanRaise(*ready.weapon, clip, &WeaponProperty::clipSize))
        parts.push_back(clip); // which is no reason to pay
    // The plan may name parts that cannot be raised now, so they are taken out last, the clip
    // included.
    std::erase_if(parts, std::not_fn(CanGrow));
    return parts;
}

bool MayPopUp() {
    return IsFilmReady() && !IsFree() && !IsMaxLevel() && !WeaponManager::Instance()->CheckWeaponSpecial();
}

bool IsFilmReady() {
    bool isReady = false;
    VXRSDK::checkIsVideoReady([&](bool ready) { isReady = ready; });
    return isReady;
}

} // namespace UpgradeOffers
