#include "main/developer/DeveloperAction.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"

DeveloperActions ArsenalActions() {
    return {
        {"GetHalloweenWeapon", "grants weapon 206",
         [] { ItemManager::Instance()->AddAllReward("Weapon_206_1", true); }},
        {"SetWeaponMax", "raises all parts of the current weapon to their last level",
         [] { WeaponManager::Instance()->UpgradeMaxlevel(WeaponManager::Instance()->GetCurWeaponID()); }},
    };
}
