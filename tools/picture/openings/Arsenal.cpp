/*
 * Opens the windows around weapons: the arsenal, offers, trials and upgrades. Most openings only
 * fill in a payload, but some first change the current weapon, the world or a manager, and these
 * changes remain for the steps that follow.
 */
#include "Opening.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "engine/world/World.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "screens/arsenal/offers/WeaponFreeWindow.h"
#include "screens/arsenal/offers/WeaponTipPanel.h"
#include "screens/arsenal/offers/WeaponWindow.h"
#include "screens/arsenal/upgrade/PartUpWindow.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"
#include "screens/arsenal/upgrade/UpDiscountWindow.h"

namespace {

const Opening specials(PanelName::WuqikuPanel, "special",
                       [] { return WuqiKuWindowItem{.weapontype = WeaponType::Special}; });

const Opening forSale(PanelName::WuqikuPanel, "sale", [] { return WuqiKuWindowItem{.weaponID = "103"}; });
const Opening forDiamonds(PanelName::WuqikuPanel, "diamonds",
                          [] { return WuqiKuWindowItem{.weaponID = "102"}; });

const Opening dailyOffer(PanelName::NewWeaponShow, "", [] {
    return NewWeaponShowItem{.Guntype = WeaponShowGunType::Daily, .WeaponId = "102", .offered = 0.8f};
});

// The list is asked for when the window opens, not when this global is built, as the managers have
// no player's data to go by until the save was given.
const Opening lentRifles(PanelName::WeaponFreeWindow, "",
                         [] { return WeaponFreeWindowBase{WeaponTrials::GetTrailWeaponList()}; });

const Opening chosenPart(PanelName::ShengjiPanel, "part",
                         [] { return ShengjiPanelItem{.part = ComponentCategory::ammo}; });

/// The gunsmith works on a dear part, and is ready in three seconds.
const Opening partAtWork(PanelName::ShengjiPanel, "waits", [] {
    WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    // Upgrades until the part has reached level 3, and does nothing if the save has it there
    // already. The loop ends only because Upgrade raises ammoLevel.
    while (weapon.upgradeData->ammoLevel < 3)
        weapon.Upgrade(ComponentCategory::ammo);
    // Counted from the game's clock at the moment the payload is made, and stored as text under
    // the name of the part.
    weapon.upgradeData->upgradeDic["ammo"] = WriteDate(TimeMgr::Instance()->NowTime().AddSeconds(3));
    return ShengjiPanelItem{.part = ComponentCategory::ammo};
});

/// On its stage, which a fight brings along.
const Opening triedWeapon(PanelName::WeaponWindow, "", [] {
    // Only one stage is wanted, so it is cloned only where no WeaponDisplay exists yet, for
    // instance when this window was opened before.
    if (World& world = World::Current(); !WeaponDisplay::HasInstance())
        world.Clone(world.templates.Get("weapons/WeaponDisplay"));
    return WeaponWindowItem{"102"};
});

const Opening wrongClass(PanelName::WeaponTipPanel, "",
                         [] { return WeaponTipWindowItem{.classify = WeaponClassify::Rpg}; });

const Opening partsForFilm(PanelName::PartUpWindow, "", [] {
    using enum ComponentCategory;
    return PartUpWindowBase{.needUpList = {ammo, body, clip, muzzle, scope}};
});

const Opening raisedPart(PanelName::PartAdsWindow, "", [] {
    // The choice of part and the names of its properties go into the managers before the window is
    // shown; the payload itself stays empty.
    WeaponManager::Instance()->selectUpgradeCom = ComponentCategory::body;
    GameManager::Instance()->upgradePropertyName = {"damage", "range"};
    return std::any();
});

const Opening cheaperPart(PanelName::UpDiscountWindow, "",
                          [] { return UpDiscountWindowItem{ComponentCategory::scope}; });

} // namespace
