// What the player holds in hand.
#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/settings/ConstsHelper.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/arsenal/models/WeaponModels.h"
#include "rules/progress/MissionsManager.h"

namespace {

constexpr int Best = WeaponManager::MAX_LEVEL;

/// Until the first three levels are won everybody plays with the same rifle. They teach what a loud shot
/// does.
WeaponManager::Weapon FirstRifle() {
    // Starts at the highest level and then loses its muffler, so the rifle is strong but still
    // loud.
    const WeaponManager::Weapon rifle = WeaponManager::InitWeaponData(ConstsHelper::GUIDE_WEAPONID, Best);
    rifle->upgradeData->mufflerLevel = 0;
    return rifle;
}

// The first match wins. A weapon lent by the mode rules beats even the camera of Photo mode, and
// comes at level 1. The player's own choice counts on the trail or once mission 1-3 is passed;
// before that it is the first rifle.
WeaponManager::Weapon ChooseWeapon(PlayerController::FightMode mode) {
    if (const std::string_view lent = ModeRules::Current().weapon; !lent.empty())
        return WeaponManager::InitWeaponData(lent, 1);
    if (mode == PlayerController::FightMode::Photo)
        return WeaponManager::InitWeaponData(ConstsHelper::PHOTOGRAPH_CAMERA_ID, Best);
    if (GameManager::Instance()->isOnTrail || MissionsManager::Instance()->CheckMissionPass(1, 3))
        return WeaponTrials::ToFight();
    return FirstRifle();
}

/// The player sees his own sleeves and gloves.
void DressHands(const SceneObject& weapon) {
    const std::string worn = GearLooks::GetArmSettings();
    // Only parts with exactly these two names are dressed. Each keeps its model and gets the arm
    // settings as its look.
    for (auto* part : weapon.GetAll<picture::ModelRenderer>(true))
        if (part->Object().name == "HandLeft" || part->Object().name == "HandRight")
            part->SetModel(std::string(part->model), worn);
}

} // namespace

void PlayerController::LoadWeapon() { HoldWeapon(ChooseWeapon(fightMode)); }

// False means that nothing was changed and the old weapon is still in hand. True means that the
// model was swapped, even if the new one has no WeaponController and weaponCtrl is now empty.
// TryWeaponTrial retries on false only.
bool PlayerController::HoldWeapon(std::shared_ptr<WeaponData> data) {
    // Looked up before anything is destroyed, so missing data, container or prefab costs the
    // player nothing.
    const SceneObject* original =
        data && weaponContainer ? WeaponModels::GetWeaponPrefab(data->id, WeaponDisplayPos::Game) : nullptr;
    if (!original)
        return false;
    if (weaponCtrl)
        weaponCtrl->Object().DestroyNow();
    // Whatever else hangs in the container goes too, so that two weapons never show at once.
    for (SceneObject* left : weaponContainer->Children())
        left->DestroyNow();
    weaponContainer->place.SetLocal({});
    weaponCtrl = GetWorld().Clone(*original, weaponContainer.Get()).Get<WeaponController>();
    if (!weaponCtrl)
        return true;
    DressHands(weaponCtrl->Object());
    // The data is given away here; its id had to be read before, for the prefab.
    weaponCtrl->Init(*this, std::move(data));
    return true;
}

void PlayerController::TryWeaponTrial() {
    const MissionCtrl* mission = MissionCtrl::Current();
    const WeaponTrial* card = mission ? mission->GetWeaponTrial() : nullptr;
    if (!card)
        return;
    if (HoldWeapon(WeaponManager::InitWeaponData(std::to_string(card->id), card->level)))
        EngineNotifications::RaiseWeaponChanged();
    else if (GameController::Instance()->applyAB) // its bundle may still come before the fight
        CoroutineHelper::StartYieldWaitFramesCallback(1, [self = Ref<PlayerController>(this)] {
            const MissionCtrl* waiting = MissionCtrl::Current();
            if (self && waiting && waiting->CurMissionState() == MissionState::Briefing)
                self->TryWeaponTrial();
        });
}
