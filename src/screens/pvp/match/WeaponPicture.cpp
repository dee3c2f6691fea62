/*
 * Finds the picture of a player's weapon: the local player's comes from WeaponManager, anybody
 * else's from the weapon id in the player record.
 */
#include "screens/pvp/match/WeaponPicture.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"

std::string WeaponPictureOf(const Player& player) {
    const WeaponEntity* weapon = player.uid == GameManager::UID()
                                     ? WeaponManager::Instance()->GetCurWeaponEntity()
                                     : ConfigManager::Instance()->GetWeaponEntity(player.weapon);
    // Either lookup may yield null, so the icon is read only after this test.
    return weapon ? FairyUIManager::GetWeaponURl(weapon->icon) : "";
}
