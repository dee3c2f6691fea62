#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "data/tables/Tables.h"

/// Where the game reads its tables: `ConfigManager::Instance()->GetWeaponEntity("117")->damage`. Rows stay
/// where they are until the program ends. What finds nothing answers null, 0 or an empty text; before Load
/// that is everything.
class ConfigManager : public TSingleton<ConfigManager>, public Tables {
public:
    /// Reads every table that is not yet read. Throws TableError, which names table and cause; then the lists
    /// from that table on are empty, and the next call tries again.
    void Load();
    bool HasLoaded() const { return hasLoaded_; }

    using Id = std::string_view;

    const MissionEntity* GetMissionEntity(Id id) const { return lstMissionEntity.Find(id); }
    const MissionEntity* GetMissionEntity(int chapter, int level) const; ///< of the campaign
    const LevelEntity* GetLevelEntity(Id id) const { return lstLevelEntity.Find(id); }
    const ItemEntity* GetItemEntityById(Id id) const { return lstItemEntity.Find(id); }
    const NpcEntity* GetNpcEntity(Id id) const { return lstNpcEntity.Find(id); }
    const NpcColliderEntity* GetNpcColliderEntity(Id model); ///< throws TableError when its table is damaged
    const ScenePropEntity* GetScenePropEntity(Id id) const { return lstScenePropEntity.Find(id); }
    const VehicleEntity* GetVehicleEntity(Id id) const { return lstVehicleEntity.Find(id); }
    const EffectEntity* GetEffectEntity(Id id) const { return lstEffectEntity.Find(id); }
    const ExMissionEntity* GetExMissionEntity(Id id) const { return lstExMissionEntity.Find(id); }
    const NpcPropEntity* GetNpcPropEntity(Id id) const { return lstNpcPropEntity.Find(id); }
    const LanguageEntity* GetLanguageEntity(Id id) const { return lstLanguageEntity.Find(id); }
    const GameTipEntity* GetGameTipEntity(Id id) const { return lstGameTipEntity.Find(id); }
    const GambleEntity* GetGambleEntity(Id id) const { return lstGambleEntity.Find(id); }
    const GambleRewardEntity* GetGambleRewardList(Id id) const { return lstGambleRewardEntity.Find(id); }
    const WeaponEntity* GetWeaponEntity(Id id) const { return lstWeaponEntity.Find(id); }
    const WeaponPartsEntity* GetWeaponPartsEntity(Id id) const { return lstWeaponPartsEntity.Find(id); }
    const ShopEntity* GetShopEntityById(Id id) const { return lstShopEntity.Find(id); }
    const SevenDayEntity* GetSevenDayEntityById(Id id) const { return lstSevenDayEntity.Find(id); }
    const EffectUIEntity* GetUIEntityById(Id id) const { return lstEffectUIEntity.Find(id); }
    const CDKEntity* GetCDKEntityById(Id id) const { return lstCDKEntity.Find(id); }
    const PvpShopEntity* GetPvpShopEntityById(Id id) const { return lstPvpShopEntity.Find(id); }
    const TargetEntity* GetTargetEntity(Id id) const { return lstTargetEntity.Find(id); }
    const AgentEntity* GetAgentEntity(Id id) const { return lstAgentEntity.Find(id); }
    const WantedManEntity* GetWantedManEntity(Id id) const { return lstWantedManEntity.Find(id); }
    const TheatresEntity* GetTheatresEntity(Id id) const { return lstTheatresEntity.Find(id); }
    const CountryEntity* GetCountryEntity(Id id) const { return lstCountryEntity.Find(id); }
    const PvpRankEntity* GetPvpRankEntity(Id id) const { return lstPvpRankEntity.Find(id); }
    const CGEntity* GetCGEntity(Id id) const { return lstCGEntity.Find(id); }
    const EquipmentEntity* GetEquipmentEntity(Id id) const { return lstEquipmentEntity.Find(id); }
    const TowerDefenseEntity* GetTowerDefenseEntity(Id id) const { return lstTowerEntity.Find(id); }
    const RacingEntity* GetRacingEntity(Id id) const { return lstRacingEntity.Find(id); }
    const RacingCarEntity* GetRacingCarEntity(Id id) const { return lstRacingCarEntity.Find(id); }
    bool CheckEquipExsist(Id id) const { return GetEquipmentEntity(id) != nullptr; }

    const NpcPropEntity* GetNpcPropEntityByName(std::string_view name) const;
    const WeaponEntity* GetWeaponEntityByName(std::string_view name) const;
    const SceneEntity* GetSceneEntity(std::string_view sceneName) const;
    std::string GetSceneBundleName(std::string_view sceneName) const;
    /// The finer form of a material that has one.
    std::string GetMaterial(std::string_view material) const;

    std::vector<const MissionEntity*> GetMissionPhoto() const; ///< those that are offered
    std::vector<const VehicleEntity*> GetVehicleEntities(VehicleCategory category) const;
    std::vector<const AgentEntity*> GetAgentEntities(std::string_view point) const;
    const AgentNpcEntity* GetAgentNpcEntity(NpcType type) const;
    std::vector<const WeaponUpgradeEntity*> GetWeaponUpgradeEntitiesByGunId(Id gun) const;
    std::vector<const WeaponEntity*> GetWeaponEntitiesByLevel(int level) const; ///< the weakest first

    std::vector<const PvpEntity*> GetPvpEntityList(int region, PvpMode mode) const;
    const PvpEntity* GetPvpEntityRandom(int region, PvpMode mode) const;
    const PvpAIEntity* GetPvpAIEntity(PvpMode mode, PvpCamp camp, int level) const;
    const PvpRankEntity* GetPvpRankEntityByLevel(int level) const;
    const PvpRankEntity* GetPvpRankEntityByScore(int score) const;
    int GetPvpRankLevel(int score) const;             ///< 1 when no rank has that score
    int GetPvpScoreRandom(int level) const;           ///< a score of that rank
    int GetPvpRankScoreMin(int category) const;       ///< of its first rank
    const RankEntity* GetRankEntity(int place) const; ///< what a place on a leaderboard earns

private:
    bool hasLoaded_ = false;
};
