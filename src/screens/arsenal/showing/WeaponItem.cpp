/*
 * Fills the card of a weapon from its data row and from what the player has done with it. Init
 * sets face, icon and title in either case and then takes one of two ways: a short card with the
 * best damage, or a full one with tier, ownership, trial, sale and festival marks.
 */
#include "screens/arsenal/showing/WeaponItem.h"

#include "app/GameManager.h"
#include "app/ui/Texts.h"
#include "core/TimeMgr.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "screens/arsenal/showing/WeaponStats.h"

FIELDS(WeaponTier, text_tier)
FIELDS(WeaponItem, face, img_vip, img_unlock, img_lock, icon, title, text_get, lab_off, badge, tier,
       weapontype)

void WeaponTier::Show(const WeaponEntity& row) const {
    text_tier->SetText(Texts::Say("shop_gunlevel", {std::to_string(row.level)}));
}

void WeaponItem::Init(const WeaponData& weapon) const {
    const WeaponEntity& row = *weapon.weaponEntity;
    face->SetIcon(row.rewardIcon);
    icon->SetIcon(weapon.GetIcon());
    title->SetText(row.name);
    // The short card returns early and doesn't touch the tier, the locks or the badge, which stay
    // as they were.
    if (GameManager::Instance()->weaponTrailWindowShow) {
        // Relies on damage being the first entry of WeaponStat::All.
        const WeaponStat& damage = WeaponStat::All.front();
        text_get->SetText(Texts::Say(damage.textId) + " " + StatText(damage.BestOf(weapon)));
        return text_get->SetVisible(true);
    }
    const bool isOwned = weapon.IsUnlock(), isTried = WeaponTrials::IsTried(weapon.id);
    const auto festival = static_cast<Festival>(row.festival);
    tier.self->SetVisible(true);
    tier.Show(row);
    img_vip->SetVisible(row.vip);
    text_get->SetVisible(isOwned);
    // A weapon on trial gets this mark whether owned or not; an owned one needs to be in hand. An
    // owned weapon that is neither shows no mark and no lock.
    img_unlock->SetVisible(isTried || (isOwned && weapon.id == WeaponManager::Instance()->GetCurWeaponID()));
    img_lock->SetVisible(!isOwned && !isTried);
    lab_off->SetVisible(IsOfTheDay(weapon) && !isOwned);
    badge->SetVisible(isOwned && HasReadyPart(weapon, TimeMgr::Instance()->NowTime()));
    weapontype->Turn(festival == Festival::Christmas ? 1 : festival == Festival::Halloween ? 2 : 0);
}
