/*
 * Finds the weapon a player fights with, and its picture. Anybody but the local player is answered
 * from the player record.
 */
#include "screens/pvp/match/FighterWeapon.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/pvp/PvpMatchCtrl.h"
#include "rules/arsenal/WeaponManager.h"

std::string WeaponOf(const Player& player) {
    if (player.uid != GameManager::UID())
        return player.weapon;
    // The match's weapon goes before the one chosen in the arsenal, which answers when there is no
    // match or it has set none.
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    return match && match->weapon ? match->weapon->id : WeaponManager::Instance()->GetCurWeaponID();
}

std::string WeaponPictureOf(const Player& player) {
    const WeaponEntity* weapon = ConfigManager::Instance()->GetWeaponEntity(WeaponOf(player));
    return weapon ? FairyUIManager::GetWeaponURl(weapon->icon) : "";
}
