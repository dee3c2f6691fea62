#include "screens/pvp/match/FighterWeapon.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"

std::string WeaponOf(const Player& player) {
    return player.uid == GameManager::UID() ? WeaponManager::Instance()->GetCurWeaponID() : player.weapon;
}

std::string WeaponPictureOf(const Player& player) {
    const WeaponEntity* weapon = ConfigManager::Instance()->GetWeaponEntity(WeaponOf(player));
    return weapon ? FairyUIManager::GetWeaponURl(weapon->icon) : "";
}
