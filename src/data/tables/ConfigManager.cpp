/*
 * Answers questions about the loaded tables that take more than a lookup by id: searches by name,
 * by several fields, by number ranges and by chance. Load fills the lists once, in the order of
 * the catalogue, and the getters then scan them in file order, so where several rows fit a
 * single-row getter returns the first. The pointers they return lead into the tables' own rows and
 * are not to be freed. Score and place ranges are text cells, taken apart by SpanOf at each query.
 */
#include "data/tables/ConfigManager.h"

#include "core/GameUtil.h"
#include "core/MissionId.h"
#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Effects.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Pvp.h"
#include "engine/world/World.h"

namespace {

/// "100-200", the way that cells write it.
struct Span {
    int from = 0;
    // Whether this end still belongs to the span is up to the caller: rank scores leave it out,
    // leaderboard places include it.
    int to = 0;
};

// Wants exactly one dash: "100-200" gives 100 and 200, while "100" and "-5-10" give nothing, and
// rows with such cells are passed over.
std::optional<Span> SpanOf(std::string_view cell) {
    const std::size_t dash = cell.find('-');
    if (dash == std::string_view::npos || cell.find('-', dash + 1) != std::string_view::npos)
        return std::nullopt;
    return Span{GameUtil::ToInt(cell.substr(0, dash)), GameUtil::ToInt(cell.substr(dash + 1))};
}

} // namespace

void ConfigManager::Load() {
    if (hasLoaded_)
        return;
    for (AnyTableList* table : all)
        table->Load();
    // Reached only when no table threw. After a failure the next call starts again at the first
    // table, but those already read come from the cache in TableRows::Of.
    hasLoaded_ = true;
}

const MissionEntity* ConfigManager::GetMissionEntity(int chapter, int level) const {
    return GetMissionEntity(MissionId::OfStory(chapter, level));
}

const NpcColliderEntity* ConfigManager::GetNpcColliderEntity(Id model) {
    // This list stands in the catalogue `later`, which Load does not walk, so it is loaded here.
    // Repeating that on each call is cheap, since TableRows::Of reads the file again only when the
    // content folder has changed.
    lstNpcColliderEntity.Load();
    return lstNpcColliderEntity.Find(model);
}

const NpcPropEntity* ConfigManager::GetNpcPropEntityByName(std::string_view name) const {
    return lstNpcPropEntity.First(&NpcPropEntity::name, name);
}

const WeaponEntity* ConfigManager::GetWeaponEntityByName(std::string_view name) const {
    return lstWeaponEntity.First(&WeaponEntity::name, name);
}

const SceneEntity* ConfigManager::GetSceneEntity(std::string_view sceneName) const {
    return lstSceneEntity.First(&SceneEntity::name, sceneName);
}

std::string ConfigManager::GetSceneBundleName(std::string_view sceneName) const {
    // An empty name is not searched for, so it cannot match a row whose own name is empty.
    const SceneEntity* scene = sceneName.empty() ? nullptr : GetSceneEntity(sceneName);
    return scene ? scene->bundle : "";
}

std::string ConfigManager::GetMaterial(std::string_view material) const {
    // Looks for the row's name anywhere inside the material's, so a row "Wood" turns "Wood
    // (Instance)" into "Wood_High" and the rest is dropped. The first fitting row wins: a short
    // name hides a longer one that contains it and stands further down.
    const MaterialEntity* finer = lstMaterialEntity.First(
        [&](const MaterialEntity& row) { return material.find(row.name) != std::string_view::npos; });
    return finer ? finer->name + "_High" : "";
}

std::vector<const MissionEntity*> ConfigManager::GetMissionPhoto() const {
    return lstMissionEntity.Where(
        [](const MissionEntity& row) { return row.open && row.id.find("Photo") != std::string::npos; });
}

std::vector<const VehicleEntity*> ConfigManager::GetVehicleEntities(VehicleCategory category) const {
    return lstVehicleEntity.Where([category](const VehicleEntity& row) {
        // The hundreds of the id are the category: 305 / 100 is 3 in whole numbers, so vehicle 305
        // belongs to the category with the value 3.
        return GameUtil::ToInt(row.id) / 100 == static_cast<int>(category);
    });
}

std::vector<const AgentEntity*> ConfigManager::GetAgentEntities(std::string_view point) const {
    return lstAgentEntity.Where([point](const AgentEntity& row) { return row.point == point; });
}

const AgentNpcEntity* ConfigManager::GetAgentNpcEntity(NpcType type) const {
    // Compares the id as a number with the value of the enum, where Find would compare text.
    return lstAgentNpcEntity.First(
        [type](const AgentNpcEntity& row) { return GameUtil::ToInt(row.id) == static_cast<int>(type); });
}

std::vector<const WeaponUpgradeEntity*> ConfigManager::GetWeaponUpgradeEntitiesByGunId(Id gun) const {
    return lstWeaponUpgradeEntity.Where([gun](const WeaponUpgradeEntity& row) { return row.gunID == gun; });
}

std::vector<const WeaponEntity*> ConfigManager::GetWeaponEntitiesByLevel(int level) const {
    auto rows = lstWeaponEntity.Where([level](const WeaponEntity& row) { return row.level == level; });
    // Rows of equal damage come in no fixed order, because this sort is not stable.
    std::ranges::sort(rows, {}, &WeaponEntity::damage);
    return rows;
}

std::vector<const PvpEntity*> ConfigManager::GetPvpEntityList(int region, PvpMode mode) const {
    return lstPvpEntity.Where([region, mode](const PvpEntity& row) {
        return row.region == region && row.mode == static_cast<int>(mode);
    });
}

const PvpEntity* ConfigManager::GetPvpEntityRandom(int region, PvpMode mode) const {
    const auto rows = GetPvpEntityList(region, mode);
    // Relies on Range leaving out its upper end: three rows must give 0, 1 or 2. With no rows the
    // drawn number is not used.
    const int drawn = World::Current().random.Range(0, static_cast<int>(rows.size()));
    return rows.empty() ? nullptr : rows[static_cast<std::size_t>(drawn)];
}

const PvpAIEntity* ConfigManager::GetPvpAIEntity(PvpMode mode, PvpCamp camp, int level) const {
    return lstPvpAIEntity.First([=](const PvpAIEntity& row) {
        return row.mode == static_cast<int>(mode) && row.camp == static_cast<int>(camp) && row.level == level;
    });
}

const PvpRankEntity* ConfigManager::GetPvpRankEntityByLevel(int level) const {
    return lstPvpRankEntity.First(&PvpRankEntity::level, level);
}

const PvpRankEntity* ConfigManager::GetPvpRankEntityByScore(int score) const {
    // A score outside every span counts as level 1, so this gives the row of level 1 then, if
    // there is one.
    return GetPvpRankEntityByLevel(GetPvpRankLevel(score));
}

int ConfigManager::GetPvpRankLevel(int score) const {
    const PvpRankEntity* rank = lstPvpRankEntity.First([score](const PvpRankEntity& row) {
        const auto span = SpanOf(row.score);
        // The upper end is left out so that neighbouring spans can share a number: with "0-100"
        // and "100-200", a score of 100 belongs to the second only.
        return span && span->from <= score && score < span->to;
    });
    return rank ? rank->level : 1;
}

int ConfigManager::GetPvpScoreRandom(int level) const {
    const PvpRankEntity* rank = GetPvpRankEntityByLevel(level);
    const auto span = rank ? SpanOf(rank->score) : std::nullopt;
    // Takes the same two ends as GetPvpRankLevel, so that a drawn score leads back to this rank as
    // long as Range leaves out its upper end.
    return span ? World::Current().random.Range(span->from, span->to) : 0;
}

int ConfigManager::GetPvpRankScoreMin(int category) const {
    // Several ranks can share a category; the first in the file counts, so the lowest has to stand
    // first for this to be the category's minimum.
    const PvpRankEntity* rank = lstPvpRankEntity.First(&PvpRankEntity::category, category);
    const auto span = rank ? SpanOf(rank->score) : std::nullopt;
    return span ? span->from : 0;
}

const RankEntity* ConfigManager::GetRankEntity(int place) const {
    return lstRankEntity.First([place](const RankEntity& row) {
        const auto span = SpanOf(row.ranking);
        // Both ends belong to the span here, so "4-10" covers the tenth place and the next row
        // starts at 11. A single place has to be written "1-1", because a cell without a dash
        // never fits.
        return span && span->from <= place && place <= span->to;
    });
}
