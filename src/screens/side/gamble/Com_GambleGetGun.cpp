/*
 * Presents the weapon named by the reward code in the payload. The currency of its price picks one
 * of two transitions; the "switch" moment swaps an owned weapon for its replacement, and the end
 * closes the window and sets the mission back to sniping.
 */
#include "screens/side/gamble/Com_GambleGetGun.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(Com_GambleGetGun, ownedType, showVIP, showNormal, gloader_gun, text_gun, text_tier)

void Com_GambleGetGun::OnAddEvent() {
    for (const Ref<ui::Transition>& way : {showVIP, showNormal})
        way->SetHook("switch", {this, &Com_GambleGetGun::Switch});
}

void Com_GambleGetGun::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto prize = ItemManager::AnalysisCode(PayloadOrDefault<Com_GambleGetGunItem>().Gun);
    const std::string id = prize ? prize->id : "";
    // Back to the first page, which Switch may have left.
    ownedType->Turn(0);
    gloader_gun->SetIcon(WeaponManager::GetWeaponRewardIcon(id));
    text_gun->SetText(WeaponManager::GetWeaponName(id));
    text_tier->SetText(Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(id))}));
    const bool isPrecious = WeaponManager::Instance()->ReturnWeaponPrice(id).id == NameOf(ItemType::Diamond);
    (isPrecious ? showVIP : showNormal)->Play({this, &Com_GambleGetGun::GoOn});
}

void Com_GambleGetGun::Switch() {
    GambleManager& rules = GambleRules();
    // Reading the flag also clears it, so one owned weapon is exchanged only once.
    if (!std::exchange(rules.gunIsHave, false))
        return;
    ownedType->Turn(1);
    // The reward is changed before the listener hears of it.
    rules.SetRewardCodeStrAction();
    if (rules.GunChangeAction)
        rules.GunChangeAction();
}

void Com_GambleGetGun::GoOn() {
    DestoryCurPanel();
    // The window can also close when no mission runs.
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Sniping);
}
