#pragma once

#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/rows/Effects.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Progress.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/rows/Texts.h"
#include "data/tables/TableList.h"

/// All tables that the game loads at its start, in that order.
struct Tables {
    std::vector<AnyTableList*> all;

    TableList<MissionEntity> lstMissionEntity{all};
    TableList<LevelEntity> lstLevelEntity{all};
    TableList<ItemEntity> lstItemEntity{all};
    TableList<ScenePropEntity> lstScenePropEntity{all};
    TableList<NpcEntity> lstNpcEntity{all};
    TableList<VehicleEntity> lstVehicleEntity{all};
    TableList<EffectEntity> lstEffectEntity{all};
    TableList<NpcPropEntity> lstNpcPropEntity{all};
    TableList<ShopEntity> lstShopEntity{all};
    TableList<WeaponEntity> lstWeaponEntity{all};
    TableList<WeaponUpgradeEntity> lstWeaponUpgradeEntity{all};
    TableList<WeaponPartsEntity> lstWeaponPartsEntity{all};
    TableList<LanguageEntity> lstLanguageEntity{all};
    TableList<GameTipEntity> lstGameTipEntity{all};
    TableList<SevenDayEntity> lstSevenDayEntity{all};
    TableList<EffectUIEntity> lstEffectUIEntity{all};
    TableList<CDKEntity> lstCDKEntity{all};
    TableList<PvpEntity> lstPvpEntity{all};
    TableList<PvpAIEntity> lstPvpAIEntity{all};
    TableList<PvpRankEntity> lstPvpRankEntity{all};
    TableList<PvpShopEntity> lstPvpShopEntity{all};
    TableList<TargetEntity> lstTargetEntity{all};
    TableList<WantedManEntity> lstWantedManEntity{all};
    TableList<TheatresEntity> lstTheatresEntity{all};
    TableList<CountryEntity> lstCountryEntity{all};
    TableList<EmojiEntity> lstEmojiEntity{all};
    TableList<PermitEntity> lstPermitEntity{all};
    TableList<AgentEntity> lstAgentEntity{all};
    TableList<ActivityEntity> lstActivityEntity{all};
    TableList<AgentNpcEntity> lstAgentNpcEntity{all};
    TableList<EquipmentEntity> lstEquipmentEntity{all};
    TableList<SceneEntity> lstSceneEntity{all};
    TableList<CGEntity> lstCGEntity{all};
    TableList<MaterialEntity> lstMaterialEntity{all};
    TableList<AgentCardEntity> lstAgentCardEntity{all};
    TableList<RankEntity> lstRankEntity{all};
    TableList<SugarShopEntity> lstSugarShopEntity{all};
    TableList<TowerDefenseEntity> lstTowerEntity{all};
    TableList<RacingEntity> lstRacingEntity{all};
    TableList<RacingCarEntity> lstRacingCarEntity{all};
    TableList<RacingZombieEntity> lstRacingZombieEntity{all};
    TableList<RacingObstacleEntity> lstRacingObstacleEntity{all};
    TableList<SidetaskEntity> lstSidetaskEntity{all};
    TableList<ExMissionEntity> lstExMissionEntity{all};
    TableList<GambleEntity> lstGambleEntity{all};
    TableList<GambleRewardEntity> lstGambleRewardEntity{all};

    /// The shapes by which bodies are hit; this one is loaded on first use.
    std::vector<AnyTableList*> later;
    TableList<NpcColliderEntity> lstNpcColliderEntity{later};

    Tables();
    Tables(const Tables&) = delete;
    Tables& operator=(const Tables&) = delete;
};
