#include "rules/arsenal/dealing/WeaponTrials.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "core/GameUtil.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/progress/MissionsManager.h"

namespace {

constexpr int MostOffered = 5;
constexpr int LevelsWithLentRifle = 3; ///< of the first chapter

/// By the briefing, for a film.
struct BriefingLoan : TSingleton<BriefingLoan> {
    std::string mission, weapon;
};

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

/// Of a mode that is played by such rows; elsewhere the row of an earlier mission stays there.
const MissionEntity* CurrentLevel() {
    return ModeRules::Current().hasLevel ? GameController::Instance()->CurMissionEntity() : nullptr;
}

std::string LentIn(const MissionEntity& mission) {
    const BriefingLoan& loan = *BriefingLoan::Instance();
    return loan.mission == mission.id ? loan.weapon : "";
}

WeaponManager::Weapon AtItsBest(std::string_view weaponID) {
    return WeaponManager::InitWeaponData(weaponID, WeaponManager::MAX_LEVEL);
}

/// That the level names for everybody.
std::string ToolOf(const MissionEntity& mission) {
    const LevelEntity* level = ConfigManager::Instance()->GetLevelEntity(mission.level);
    return level ? level->trialWeapon : "";
}

/// Who holds one of his own that will do gets no other. It has to have the rounds, too: handing one out costs
/// nobody anything.
bool HoldsEnough(const std::string& tool, const MissionEntity& mission) {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const Fit fit = Fit::Of(*weapons.GetCurWeaponData(), mission);
    return tool == weapons.GetCurWeaponID() && weapons.CheckWeaponUnlock(tool) && fit.IsEnough() &&
           fit.hasRounds;
}

} // namespace

std::string WeaponTrials::HandedOutIn(const MissionEntity& mission) {
    const MissionId id(mission.id);
    if (mission.recomWeapon == NameOf(WeaponClassify::Camera))
        return std::string(ConstsHelper::PHOTOGRAPH_CAMERA_ID);
    if (const std::string tool = ToolOf(mission); !tool.empty() && !HoldsEnough(tool, mission))
        return tool;
    const bool isFirst = id.IsStory() && id.chapter == 1 && id.level <= LevelsWithLentRifle;
    return isFirst && !MissionsManager::Instance()->CheckMissionPass(1, LevelsWithLentRifle)
               ? std::string(ConstsHelper::GUIDE_WEAPONID)
               : "";
}

WeaponManager::Weapon WeaponTrials::ToFight(const MissionEntity& mission) {
    for (const std::string& given : {HandedOutIn(mission), LentIn(mission)})
        if (!given.empty())
            return AtItsBest(given);
    return ToFight();
}

std::vector<WeaponManager::Weapon> WeaponTrials::GetTrailWeaponList() {
    const MissionEntity* mission = CurrentLevel();
    const MissionCtrlBase* running = GameController::Instance()->missionCtrl.Get();
    if ((running && running->CardEquiped) || (mission && !ToolOf(*mission).empty()))
        return {};
    const std::optional<Readiness> now = mission ? std::optional(Readiness::For(*mission)) : std::nullopt;
    std::vector<WeaponManager::Weapon> lacking, drawn;
    for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All())
        if (weapon->weaponEntity->use && !weapon->IsUnlock() &&
            WeaponManager::GetWeaponClassify(weapon->id) == WeaponClassify::Sniper &&
            (!now || now->IsServedBetterBy(*weapon)))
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

std::string WeaponTrials::OwnWeapon() {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const std::string& own = RunsFromLibrary() ? GameManager::Instance()->BeforeTrailEquipWeaponId.Get()
                                               : weapons.GetCurWeaponID();
    return weapons.CheckWeaponUnlock(own) ? own : weapons.GetHasMaxWeapon();
}

void WeaponTrials::BeginInBriefing(std::string_view weaponID) {
    SetTrial(WeaponTrailEntrance::BiefingPopWindow);
    if (const MissionEntity* mission = CurrentLevel()) {
        BriefingLoan::Instance()->mission = mission->id;
        BriefingLoan::Instance()->weapon = weaponID;
    }
}

std::string WeaponTrials::LentInBriefing() {
    const MissionEntity* mission = CurrentLevel();
    return mission ? LentIn(*mission) : "";
}

void WeaponTrials::MissionIsLeft() {
    BriefingLoan::Instance()->weapon.clear();
    if (!RunsFromLibrary())
        Cancel();
}

WeaponManager::Weapon WeaponTrials::ToFight() {
    const WeaponManager& weapons = *WeaponManager::Instance();
    return GameManager::Instance()->isOnTrail ? AtItsBest(weapons.GetCurWeaponID())
                                              : weapons.GetCurWeaponData();
}

void WeaponTrials::FightBegins(bool isArmedByCard) {
    const bool isCounted = RunsFromLibrary();
    if (isCounted && isArmedByCard)
        return;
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
