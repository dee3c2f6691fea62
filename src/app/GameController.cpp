/*
 * Remembers the table rows chosen last and, in missionType, which mode is being played. The
 * setters store a row and turn the mode; the one for missions reads the mode from the row's id and
 * looks up the level row too. GetStage, GetMissionLevel and GetCgID then go by missionType to pick
 * the row they answer from. At the start, boot runs on creation, and the first frame sets picture
 * quality and frame rate.
 */
#include "app/GameController.h"

#include "app/GameManager.h"
#include "app/UpperFloors.h"
#include "core/DebugUtil.h"
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/files/Machine.h"
#include "engine/picture/Renderer.h"

FIELDS(GameController, curVersion, useFirebaseLog, applyAB, localAB)

namespace {
// The scenes of a family can stand in for each other; GetSceneNameRandom draws among them.
constexpr auto Square = std::to_array<std::string_view>({"CJ_01_Sunny", "CJ_01_Dusk", "CJ_01_Night"});
constexpr auto Harbour = std::to_array<std::string_view>({"CJ_02_Sunny", "CJ_02_Night"});
constexpr auto Hills = std::to_array<std::string_view>({"CJ_03_Sunny", "CJ_03_Night"});

// 61 and 62 for the two rows known by id, 60 for any other race.
int NumberOf(const RacingEntity& row) {
    return row.id == "Racing_01_01" ? 61 : row.id == "Racing_01_02" ? 62 : 60;
}

int NumberOf(const PvpEntity& row) {
    const auto mode = static_cast<PvpMode>(row.mode);
    return mode == PvpMode::Solo ? 10 : mode == PvpMode::Multi ? 11 : 0;
}
} // namespace

void GameController::OnCreated() { boot(); }

// Asks GameManager for the quality, so it relies on boot having run in OnCreated.
void GameController::OnFirstFrame() {
    MemoryLog();
    UpdatePicQuality();
    GetWorld().clock.targetRate = 60;
}

void GameController::OnPaused(bool paused) {
    DebugUtil::Log(paused ? "ApplicationPause：True" : "ApplicationPause：False");
    // Only leaving is passed on; coming back is just logged.
    if (paused)
        UpperFloors::Get().ApplicationLeft();
}

void GameController::MemoryLog() const {
    Log::Information("Graphics Memory Size:" + std::to_string(Machine::This().graphicsMemory));
    Log::Information("System Memory Size:" + std::to_string(Machine::This().memory));
}

/// Low, middle and high are the levels 0, 2 and 5.
void GameController::UpdatePicQuality() const {
    // Indexed by the quality setting, which starts at 1: 3 gives level 5. The first entry only
    // fills the place of 0, which the check below turns away.
    static constexpr std::array<std::size_t, 4> levels{0, 0, 2, 5};
    const auto quality = static_cast<std::size_t>(GameManager::Instance()->PictureQuality());
    // Without a renderer, or with a setting outside 1 to 3, the quality stays as it is.
    if (picture::Renderer* renderer = picture::Renderer::Current();
        renderer && quality > 0 && quality < levels.size())
        renderer->SetQuality(picture::Quality::Levels().at(levels[quality]));
}

void GameController::SetCurMissionEntity(const MissionEntity* row) {
    curMissionEntity_ = row;
    // The level row always follows the mission row, so a null mission clears both.
    curLevelEntity_ = row ? ConfigManager::Instance()->GetLevelEntity(row->level) : nullptr;
    // Clearing leaves missionType as it was and does not report a chosen mission.
    if (!row)
        return;
    // An id without a known mode is logged and the former mode stays, but the row is kept and
    // still reported below.
    if (const auto type = MissionId(row->id).type)
        missionType = *type;
    else
        Log::Error("mission " + row->id + " names no mode");
    // Last, so that whoever answers finds the row, the level and the mode already set.
    UpperFloors::Get().MissionChosen();
}

// A null row turns the mode as well; GetStage is then empty and GetMissionLevel 0.
void GameController::SetCurPvpEntity(const PvpEntity* row) {
    curPvpEntity_ = row;
    missionType = MissionType::Pvp;
}

void GameController::SetCurTargetEntity(const TargetEntity* row) {
    curTargetEntity_ = row;
    missionType = MissionType::Target;
}

void GameController::SetCurGambleEntity(const GambleEntity* row) {
    curGambleEntity_ = row;
    missionType = MissionType::Gamble;
}

void GameController::SetCurTowerEntity(const TowerDefenseEntity* row) {
    curTowerEntity_ = row;
    missionType = MissionType::Tower;
}

void GameController::SetCurRacingEntity(const RacingEntity* row) {
    curRacingEntity_ = row;
    missionType = MissionType::Racing;
}

GameController::Stage GameController::GetStage() const {
    // Generic, because the rows are of unrelated types that share only the names scene and prefab.
    const auto of = [](const auto* row) { return row ? Stage{row->scene, row->prefab} : Stage(); };
    switch (missionType) {
    case MissionType::Pvp: return of(curPvpEntity_);
    case MissionType::Target: return of(curTargetEntity_);
    case MissionType::Gamble: return of(curGambleEntity_);
    case MissionType::Tower: return of(curTowerEntity_);
    case MissionType::Racing: return of(curRacingEntity_);
    // Depends on no row. The level stays empty.
    case MissionType::Agent: return {UpperFloors::Get().AgentScene(), {}};
    case MissionType::Main:
    case MissionType::Special:
    case MissionType::Photo: break;
    }
    // Story, special and photo missions end here and share the level row that SetCurMissionEntity
    // looked up. The level goes by its id.
    return curLevelEntity_ ? Stage{curLevelEntity_->scene, curLevelEntity_->id} : Stage();
}

int GameController::GetMissionLevel() const {
    switch (missionType) {
    case MissionType::Main:
    case MissionType::Special: return curMissionEntity_ ? MissionId(curMissionEntity_->id).Number() : 0;
    case MissionType::Pvp: return curPvpEntity_ ? NumberOf(*curPvpEntity_) : 0;
    case MissionType::Target: return curTargetEntity_ ? 21 : 0;
    case MissionType::Agent: return UpperFloors::Get().IsAgentLoop() ? 32 : 31;
    // Unlike story and special missions, photo missions have one number for all.
    case MissionType::Photo: return 41;
    case MissionType::Tower: return 51;
    case MissionType::Racing: return curRacingEntity_ ? NumberOf(*curRacingEntity_) : 0;
    case MissionType::Gamble: return 71;
    }
    // Each listed mode has returned by now; this answers for a value outside them.
    return 0;
}

// Races have only a start cutscene, so their other kinds fall through to the next check and come
// out empty. Past that check only the story is left.
std::string GameController::GetCgID(CGType type) const {
    if (missionType == MissionType::Racing && type == CGType::LevelStartCG && curRacingEntity_)
        return curRacingEntity_->cgStart;
    if (missionType != MissionType::Main)
        return {};
    // Stands before the check of the level because this cutscene is in the mission's row and needs
    // no level row.
    if (type == CGType::ChapterTransitionCG)
        return curMissionEntity_ ? std::string(curMissionEntity_->cg) : "";
    if (!curLevelEntity_)
        return {};
    return type == CGType::LevelStartCG ? curLevelEntity_->cgStart : curLevelEntity_->cgEnd;
}

// The result points into the constant arrays above, so it stays valid after the call.
std::span<const std::string_view> GameController::GetScenesNameAll(std::string_view sceneName) const {
    for (const std::span<const std::string_view> family :
         {std::span<const std::string_view>(Square), std::span<const std::string_view>(Harbour),
          std::span<const std::string_view>(Hills)})
        if (std::ranges::find(family, sceneName) != family.end())
            return family;
    return {};
}

std::string GameController::GetSceneNameRandom(const std::string& sceneName) const {
    const auto family = GetScenesNameAll(sceneName);
    if (family.empty())
        return sceneName;
    // The number is used as an index, so the upper end must not be drawn: a family of two gives 0
    // or 1. The scene asked for can come out again.
    const int drawn = GetWorld().random.Range(0, static_cast<int>(family.size()));
    return std::string(family[static_cast<std::size_t>(drawn)]);
}

// Does nothing when no mission is running.
void GameController::ClearMission() {
    if (missionCtrl)
        missionCtrl->Object().DestroyNow();
}
