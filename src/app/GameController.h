#pragma once

#include "app/MissionCtrlBase.h"
#include "core/TSingleton.h"

struct GambleEntity;
struct LevelEntity;
struct MissionEntity;
struct PvpEntity;
struct RacingEntity;
struct TargetEntity;
struct TowerDefenseEntity;

enum class VersionType { GP, IOS };
constexpr auto NamesOf(VersionType) { return std::to_array<std::string_view>({"GP", "IOS"}); }
enum class CGType { LevelStartCG, LevelEndCG, ChapterTransitionCG };

/// Starts the game, and knows what is being played: the mode, the table row of each mode that was chosen
/// last, and the running mission. Stands in the start scene and outlives scene changes.
class GameController : public TSingleton<GameController> {
public:
    VersionType curVersion = VersionType::GP;
    bool useFirebaseLog = false; ///< events for analytics are sent
    bool applyAB = false;        ///< content comes from bundles instead of packaged resources
    bool localAB = false;        ///< and all of them lie in the package

    MissionType missionType = MissionType::Main;
    Ref<MissionCtrlBase> missionCtrl;

    /// Brings up tables, saves and managers in their order; the main program sets it.
    static inline std::function<void()> boot = [] {};

    /// Setting a row also sets the mode; the rows of other modes stay.
    const MissionEntity* CurMissionEntity() const { return curMissionEntity_; }
    void SetCurMissionEntity(const MissionEntity* row); ///< of a story, special or photo mission
    const LevelEntity* CurLevelEntity() const { return curLevelEntity_; }
    const PvpEntity* CurPvpEntity() const { return curPvpEntity_; }
    void SetCurPvpEntity(const PvpEntity* row);
    const TargetEntity* CurTargetEntity() const { return curTargetEntity_; }
    void SetCurTargetEntity(const TargetEntity* row);
    const GambleEntity* CurGambleEntity() const { return curGambleEntity_; }
    void SetCurGambleEntity(const GambleEntity* row);
    const TowerDefenseEntity* CurTowerEntity() const { return curTowerEntity_; }
    void SetCurTowerEntity(const TowerDefenseEntity* row);
    const RacingEntity* CurRacingEntity() const { return curRacingEntity_; }
    void SetCurRacingEntity(const RacingEntity* row);

    /// From the row of what is played; empty without one. A run draws its level by itself.
    struct Stage {
        std::string scene, level;
    };
    Stage GetStage() const;

    static bool SendsAnalytics() { return HasInstance() && Instance()->useFirebaseLog; }
    int GetMissionLevel() const; ///< the number that logs and offers go by: 307 for level 7 of chapter 3
    std::string GetCgID(CGType type) const; ///< empty when the level has no such cutscene
    static std::string GetCgChristmas() { return "201"; }
    /// Scenes that stand in several lights: any of the family, or the scene itself when it has none.
    std::string GetSceneNameRandom(const std::string& sceneName) const;
    std::span<const std::string_view> GetScenesNameAll(std::string_view sceneName) const;
    void ClearMission(); ///< at once, also from inside the mission's own handler

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnPaused(bool paused) override;
    const FieldList& Fields() const override;

private:
    void MemoryLog() const;
    void UpdatePicQuality() const;

    const MissionEntity* curMissionEntity_ = nullptr;
    const LevelEntity* curLevelEntity_ = nullptr;
    const PvpEntity* curPvpEntity_ = nullptr;
    const TargetEntity* curTargetEntity_ = nullptr;
    const GambleEntity* curGambleEntity_ = nullptr;
    const TowerDefenseEntity* curTowerEntity_ = nullptr;
    const RacingEntity* curRacingEntity_ = nullptr;
};
