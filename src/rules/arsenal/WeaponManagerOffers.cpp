// Which weapon the player is offered, and when.
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/Daily.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Arsenal.h"
#include "data/saves/SaveManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"

namespace {

// Left out of the daily offer only; ChapterOffers does not look at this list.
constexpr std::string_view NeverOffered[] = {"101", "301"};

// The list must not be empty, which both callers check first. Each call draws anew, so two calls
// may give different weapons.
const std::string& DrawId(const std::vector<WeaponManager::Weapon>& weapons) {
    return weapons[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(weapons.size())))]->id;
}

/// Share of the price, by the level of the chapter that comes next.
float ChapterPrice(int level) {
    // The very last level falls back to the price of the beginning, 0.9, although it is the
    // highest.
    if (level < 5 || level == ConstsHelper::MaxLevelCount)
        return 0.9f;
    // The limits belong to the dearer side's successor: level 14 pays 0.8, level 15 pays 0.7, and
    // from 25 on it is 0.6.
    return level < 15 ? 0.8f : level < 25 ? 0.7f : 0.6f;
}

} // namespace

/// Once a day, one that the player lacks; those that cost real effort only when nothing else is left.
void WeaponManager::ArsenalPanelGetWeapon_Daily() {
    const std::string today = Daily::Today().Text();
    // The drawn weapon is saved with its day, so starting the game again on that day does not
    // change the offer.
    if (today == pushUpdatetime_)
        return;
    // Until this mission has been won once, only sniper rifles are offered.
    const bool alsoSpecial = VariousTimesManager::Instance()->GetMissionSuccessTimes("Main_01_08") != 0;
    std::vector<Weapon> lacking;
    std::ranges::copy_if(weapons_, std::back_inserter(lacking), [&](const Weapon& weapon) {
        const WeaponEntity& row = *weapon->weaponEntity;
        return row.use && row.festival == 0 && (alsoSpecial || IsSniper(weapon->id)) && !weapon->IsUnlock() &&
               std::ranges::find(NeverOffered, row.id) == std::end(NeverOffered);
    });
    // VIP weapons go unless all that is lacking is VIP. With two plain ones and one VIP, the two
    // stay. The removal can never empty the list, as it only happens when a plain one is in it.
    if (!std::ranges::all_of(lacking, &WeaponData::IsVip, &Weapon::operator*))
        std::erase_if(lacking, [](const Weapon& weapon) { return weapon->IsVip(); });
    // The day is not noted here, so the next call looks again.
    if (lacking.empty())
        return;
    pushWeaponID = DrawId(lacking);
    pushUpdatetime_ = today;
    SaveManager::Instance()->Save(*this);
}

std::vector<WeaponManager::Weapon> WeaponManager::ChapterOffers() const {
    const MissionsManager& missions = *MissionsManager::Instance();
    const bool isLastLevel = missions.GetMaxLevel() == ConstsHelper::MaxLevelCount;
    // isLastLevel counts as 1 or 0: on the last level the chapter moves on by one, but never past
    // the last chapter.
    const int chapter = std::min(missions.GetPassMaxChapter() + isLastLevel, ConstsHelper::MaxChapterCount);
    std::vector<Weapon> offers;
    std::ranges::copy_if(weapons_, std::back_inserter(offers), [&](const Weapon& weapon) {
        const WeaponEntity& row = *weapon->weaponEntity;
        // Only rifles of exactly this chapter count, and one without a price in diamonds is left
        // out.
        return row.use && row.festival == 0 && row.level == chapter && IsSniper(weapon->id) && !row.vip &&
               !weapon->IsUnlock() && weapon->GetUnlockPrice().diamond > 0;
    });
    return offers;
}

// The list is built afresh on each call, so a rifle bought in the meantime is no longer offered.
void WeaponManager::ShowChapterWeaponGift() const {
    if (const std::vector<Weapon> offers = ChapterOffers(); !offers.empty())
        FairyUIManager::Instance()->ShowPanelNew(
            PanelName::NewWeaponShow,
            NewWeaponShowItem{.WeaponId = DrawId(offers),
                              .offered = ChapterPrice(MissionsManager::Instance()->GetMaxLevel())});
}
