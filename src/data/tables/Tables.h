/*
 * Declares one typed list for each table and gathers them in two catalogues, through which they
 * can be loaded without knowing their row classes. Each list enters itself into the catalogue
 * passed to it, so the order of the declarations is the order of loading. The lists are empty
 * until their Load is called.
 */
#pragma once

#include "data/tables/TableList.h"

/// All tables that the game loads at its start, in that order. What their rows hold stands in `data/rows/`.
struct Tables {
    // Has to stand above the lists, whose constructors already push their addresses into it.
    std::vector<AnyTableList*> all;

    // Writing `struct` here declares the row class on the spot, so that this header needs none
    // from `data/rows/`. When a table fails to load, the lists declared after it are not reached.
    TableList<struct MissionEntity> lstMissionEntity{all};
    TableList<struct LevelEntity> lstLevelEntity{all};
    TableList<struct ItemEntity> lstItemEntity{all};
    TableList<struct ScenePropEntity> lstScenePropEntity{all};
    TableList<struct NpcEntity> lstNpcEntity{all};
    TableList<struct VehicleEntity> lstVehicleEntity{all};
    TableList<struct EffectEntity> lstEffectEntity{all};
    TableList<struct NpcPropEntity> lstNpcPropEntity{all};
    TableList<struct ShopEntity> lstShopEntity{all};
    TableList<struct WeaponEntity> lstWeaponEntity{all};
    TableList<struct WeaponUpgradeEntity> lstWeaponUpgradeEntity{all};
    TableList<struct WeaponPartsEntity> lstWeaponPartsEntity{all};
    TableList<struct LanguageEntity> lstLanguageEntity{all};
    TableList<struct GameTipEntity> lstGameTipEntity{all};
    TableList<struct SevenDayEntity> lstSevenDayEntity{all};
    TableList<struct EffectUIEntity> lstEffectUIEntity{all};
    TableList<struct CDKEntity> lstCDKEntity{all};
    TableList<struct PvpEntity> lstPvpEntity{all};
    TableList<struct PvpAIEntity> lstPvpAIEntity{all};
    TableList<struct PvpRankEntity> lstPvpRankEntity{all};
    TableList<struct PvpShopEntity> lstPvpShopEntity{all};
    TableList<struct TargetEntity> lstTargetEntity{all};
    TableList<struct WantedManEntity> lstWantedManEntity{all};
    TableList<struct TheatresEntity> lstTheatresEntity{all};
    TableList<struct CountryEntity> lstCountryEntity{all};
    TableList<struct EmojiEntity> lstEmojiEntity{all};
    TableList<struct PermitEntity> lstPermitEntity{all};
    TableList<struct AgentEntity> lstAgentEntity{all};
    // RowOf takes a mode's number as the place in this list, so the rows must keep the order of
    // ActivityType.
    TableList<struct ActivityEntity> lstActivityEntity{all};
    TableList<struct AgentNpcEntity> lstAgentNpcEntity{all};
    TableList<struct EquipmentEntity> lstEquipmentEntity{all};
    TableList<struct SceneEntity> lstSceneEntity{all};
    TableList<struct CGEntity> lstCGEntity{all};
    // GetMaterial takes the first row that fits, so longer names have to stand before shorter ones
    // that they contain.
    TableList<struct MaterialEntity> lstMaterialEntity{all};
    TableList<struct AgentCardEntity> lstAgentCardEntity{all};
    TableList<struct RankEntity> lstRankEntity{all};
    TableList<struct SugarShopEntity> lstSugarShopEntity{all};
    // The file is named after the row class, not after the member: this one reads
    // "ConfigDatas/TowerDefense".
    TableList<struct TowerDefenseEntity> lstTowerEntity{all};
    TableList<struct RacingEntity> lstRacingEntity{all};
    TableList<struct RacingCarEntity> lstRacingCarEntity{all};
    TableList<struct RacingZombieEntity> lstRacingZombieEntity{all};
    TableList<struct RacingObstacleEntity> lstRacingObstacleEntity{all};
    TableList<struct SidetaskEntity> lstSidetaskEntity{all};
    TableList<struct ExMissionEntity> lstExMissionEntity{all};
    TableList<struct GambleEntity> lstGambleEntity{all};
    TableList<struct GambleRewardEntity> lstGambleRewardEntity{all};

    /// The shapes by which bodies are hit; this one is loaded on first use.
    std::vector<AnyTableList*> later;
    // Entered in `later`, so ConfigManager::Load passes it by. Whoever reads it must call its Load
    // first, as GetNpcColliderEntity does; until then every search finds nothing.
    TableList<struct NpcColliderEntity> lstNpcColliderEntity{later};

    Tables();
    // A copy's catalogues would still point to the lists of the original.
    Tables(const Tables&) = delete;
    Tables& operator=(const Tables&) = delete;
};
