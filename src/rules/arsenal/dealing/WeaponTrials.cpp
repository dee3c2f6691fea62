#include "rules/arsenal/dealing/WeaponTrials.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/progress/MissionsManager.h"

namespace {

constexpr int MostOffered = 5;
constexpr int LevelsWithLentRifle = 3; ///< of the first chapter

/// A weapon that has become the player's own is no longer on trial, however he came by it.
bool RunsFromLibrary() {
    const GameManager& game = *GameManager::Instance();
    const WeaponManager& weapons = *WeaponManager::Instance();
    return game.isOnTrail && game.trailEntrance != WeaponTrailEntrance::BiefingPopWindow &&
           !weapons.CheckWeaponUnlock(weapons.GetCurWeaponID());
}

void SetTrial(WeaponTrailEntrance entrance) {
    GameManager::Instance()->isOnTrail = entrance != WeaponTrailEntrance::None;
    GameManager::Instance()->trailEntrance = entrance;
}

void TakeOwnWeapon() {
    WeaponManager& weapons = *WeaponManager::Instance();
    if (const std::string& own = GameManager::Instance()->BeforeTrailEquipWeaponId.Get();
        weapons.CheckWeaponExsist(own))
        weapons.SelectWeapon(own);
}

} // namespace

std::vector<WeaponManager::Weapon> WeaponTrials::GetTrailWeaponList() {
    const MissionEntity* mission = GameController::Instance()->CurMissionEntity();
    std::vector<WeaponManager::Weapon> lacking, drawn;
    for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All())
        if (weapon->weaponEntity->use && !weapon->IsUnlock() &&
            WeaponManager::GetWeaponClassify(weapon->id) == WeaponClassify::Sniper &&
            (!mission || CanMeet(*weapon->weaponEntity, *mission)))
            lacking.push_back(weapon);
    if (std::ssize(lacking) <= MostOffered)
        return lacking;
    for (const int index : GameUtil::GetRandom(MostOffered, 0, static_cast<int>(lacking.size())))
        drawn.push_back(lacking[static_cast<std::size_t>(index)]);
    return drawn;
}

void WeaponTrials::Begin(std::string_view weaponID) {
    WeaponManager& weapons = *WeaponManager::Instance();
    if (!RunsFromLibrary())
        GameManager::Instance()->BeforeTrailEquipWeaponId.Set(weapons.GetCurWeaponID());
    SetTrial(WeaponTrailEntrance::Nomal);
    weapons.SelectWeapon(weaponID);
}

bool WeaponTrials::IsTried(std::string_view weaponID) {
    return RunsFromLibrary() && WeaponManager::Instance()->GetCurWeaponID() == weaponID;
}

const std::string& WeaponTrials::OwnWeapon() {
    return RunsFromLibrary() ? GameManager::Instance()->BeforeTrailEquipWeaponId.Get()
                             : WeaponManager::Instance()->GetCurWeaponID();
}

void WeaponTrials::BeginInBriefing() { SetTrial(WeaponTrailEntrance::BiefingPopWindow); }

void WeaponTrials::DropFromBriefing() {
    if (!RunsFromLibrary())
        Cancel();
}

WeaponManager::Weapon WeaponTrials::ToFight() {
    const WeaponManager& weapons = *WeaponManager::Instance();
    return GameManager::Instance()->isOnTrail
               ? WeaponManager::InitWeaponData(weapons.GetCurWeaponID(), WeaponManager::MAX_LEVEL)
               : weapons.GetCurWeaponData();
}

void WeaponTrials::Finish() {
    const bool isCounted = RunsFromLibrary();
    Cancel();
    if (!isCounted)
        return;
    DailyValue<int>& left = GameManager::Instance()->WeaponTrialTimes;
    left.Set(left.Get() - 1);
    TakeOwnWeapon();
}

void WeaponTrials::Cancel() { SetTrial(WeaponTrailEntrance::None); }

void WeaponTrials::Recover() {
    WeaponManager& weapons = *WeaponManager::Instance();
    const auto isOwn = [&] { return weapons.CheckWeaponUnlock(weapons.GetCurWeaponID()); };
    if (!isOwn())
        TakeOwnWeapon();
    if (!isOwn() && MissionsManager::Instance()->CheckMissionPass(1, LevelsWithLentRifle))
        weapons.SelectWeapon(weapons.GetHasMaxWeapon());
}
