#include "app/ui/FairyUIManager.h"
#include "core/settings/TestNeed.h"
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

} // namespace

DeveloperActions ArsenalActions() {
    return {
        {"DisplayEditor", "in a mission: shows weapon id on the stage, with all parts at level",
         ShowWeaponStage},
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
         [] {
             FairyUIManager::Instance()->ShowEquimentPanel(ToEquimentPanel::Home);
             FairyUIManager::Instance()->HidePanelNew(PanelName::HomePanel);
         }},
    };
}
