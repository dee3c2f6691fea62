/*
 * Gives the terminal its orders for weapons, scopes and gear. The table at the end pairs each name
 * with a plain function pointer, so its lambdas capture nothing and reach the game through its
 * managers when they run. Longer orders are functions above the table. Those that need an open
 * offer, a stage or a weapon in hand look for it first, and log a hint when it is absent.
 */
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/PanelName.h"
#include "core/scene/GameObjectUtil.h"
#include "core/settings/TestNeed.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "main/developer/DeveloperAction.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "rules/economy/ItemManager.h"
#include "screens/arsenal/offers/NewWeaponShow.h"

namespace {

void OfferWeaponOfTheDay() {
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::NewWeaponShow,
        NewWeaponShowItem{WeaponShowGunType::Daily, WeaponManager::Instance()->pushWeaponID, 0.8f});
}

void ChangeOfferedModel() {
    if (auto* offer = FairyUIManager::Instance()->GetPanel<NewWeaponShow>(PanelName::NewWeaponShow))
        offer->TestChangeWeapon(TestNeed::Instance()->TestID);
    else
        Log::Information("no weapon is on offer: OpenNewWeaponShow comes first");
}

void ShowWeaponStage() {
    if (WeaponDisplay::HasInstance())
        WeaponDisplay::Instance()->DisplayEditor();
    else
        Log::Information("the stage stands in missions only");
}

// Logs the hint itself when there is no weapon, so callers only test for null and return.
// ChangeScope and ResetGunParams both rely on this.
WeaponController* InHand() {
    WeaponController* weapon = MissionCtrl::Weapon();
    if (!weapon)
        Log::Information("nobody holds a weapon: a mission comes first");
    return weapon;
}

/// The model alone.
template <int model> void ChangeScope() {
    const WeaponController* weapon = InHand();
    // The template argument becomes the end of the path: ChangeScope<0> looks for
    // "Prefabs/Shop/Scopes/scope_0".
    const SceneObject* scope =
        World::Current().templates.Find("Prefabs/Shop/Scopes/scope_" + std::to_string(model));
    // All three are checked before anything is destroyed, so a weapon without a mount point or a
    // missing template leaves the present scope in place.
    if (!weapon || !weapon->scopePoint || !scope)
        return;
    // Only the first child is removed. An empty mount point is fine: there is nothing to destroy,
    // and the new scope is still added.
    if (SceneObject* old = weapon->scopePoint->Child(std::size_t{0}))
        old->DestroyNow();
    // The clone is put on the weapon layer explicitly, so its layer does not depend on the one
    // that the template was authored with.
    GameObjectUtil::SetLayer(GameObjectUtil::Clone(*scope, weapon->scopePoint.Get()),
                             NameOf(LayerType::Layer_Weapon));
}

void ResetGunParams() {
    WeaponController* weapon = InHand();
    if (!weapon)
        return;
    // The writes go to the weapon in hand and not to any stored data. The notification has to stay
    // behind the last of them, or listeners would copy the old values.
    weapon->bulletForce = 35;
    weapon->atkInterval = 0;
    weapon->breathingSetting = {1.1f, 1.1f, 2, 0.2f};
    weapon->recoilSetting = {3.5f, 0.1f, 4.75f, 0.15f, 1, 0.15f, 40, 30};
    EngineNotifications::RaiseWeaponChanged(); // the view has copies
}

} // namespace

DeveloperActions ArsenalActions() {
    // The digits in the scope names are not the template arguments: ChangeScope16 runs
    // ChangeScope<5>, which loads scope_5. Names and help texts are string views, so they have to
    // be literals or other text that outlives the table.
    return {
        {"DisplayEditor", "in a mission: shows weapon id on the stage, with all parts at level",
         ShowWeaponStage},
        {"ChangeScope2", "in a mission: puts the first scope on the weapon in hand", ChangeScope<0>},
        {"ChangeScope3", "the second", ChangeScope<1>},
        {"ChangeScope4", "the third", ChangeScope<2>},
        {"ChangeScope6", "the fourth", ChangeScope<3>},
        {"ChangeScope8", "the fifth", ChangeScope<4>},
        {"ChangeScope16", "the last", ChangeScope<5>},
        {"ResetGunParams", "gives the weapon in hand the usual sway, kick and force", ResetGunParams},
        {"OpenHomeNewWeaponShow", "offers the weapon of the day", OfferWeaponOfTheDay},
        {"OpenNewWeaponShow", "the same", OfferWeaponOfTheDay},
        {"TestChangeWeapon", "shows the model of weapon TestID in that offer", ChangeOfferedModel},
        {"GetHalloweenWeapon", "grants weapon 206",
         [] { ItemManager::Instance()->AddAllReward("Weapon_206_1", true); }},
        {"SetWeaponMax", "raises all parts of the current weapon to their last level",
         [] { WeaponManager::Instance()->UpgradeMaxlevel(WeaponManager::Instance()->GetCurWeaponID()); }},
        {"UnlockAllEquipment", "owns every piece of gear",
         [] { EquipmentManager::Instance()->UnlockAllEquiment(); }},
        {"MaxEquiment", "raises all that is worn to its last level",
         [] { EquipmentManager::Instance()->MaxEqument(); }},
        {"ReEquipmentData", "wears what a new player does",
         [] { EquipmentManager::Instance()->SetReBeEquipmentList(); }},
        {"UnlockEquip", "owns the piece TestEquId", [] { EquipmentManager::Instance()->UnlockEquip(); }},
        {"TestAddEquimentLevel", "raises the piece TestEquId by one level",
         [] { EquipmentManager::Instance()->TestAddEquimentLevel(); }},
        {"OpenEquipmentPanel", "opens the gear as from home",
         [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::EquipmentPanel); }},
    };
}
