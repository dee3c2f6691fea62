/*
 * Registers the weapon manager and the components of weapon models by name. The strings are
 * spelled exactly like the types, WeaponComponetCtrl included, so a renamed type needs its string
 * looked at too.
 */
#include "rules/arsenal/Register.h"

#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/models/ScopeCtrl.h"
#include "rules/arsenal/models/ShopItemSetting.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "rules/arsenal/models/WeaponMuzzleController.h"

void RegisterArsenal() {
    RegisterComponent<WeaponManager>("WeaponManager");
    RegisterComponent<ShopItemSetting>("ShopItemSetting");
    RegisterComponent<WeaponDisplay>("WeaponDisplay");
    RegisterComponent<WeaponComponetCtrl>("WeaponComponetCtrl");
    RegisterComponent<ScopeCtrl>("ScopeCtrl");
    RegisterComponent<WeaponMuzzleController>("WeaponMuzzleController");
}
