/*
 * Puts together the names of the bundles to fetch for a mission or mode. Each function looks up
 * its rows, turns scenes into bundle names and chains them onto a List, which keeps the order of
 * the calls and drops repeats. Missions go from their own row to that of their level, and the
 * agent mode first widens its scenes to all their variants.
 */
#include "rules/progress/ModeBundles.h"

#include "app/GameController.h"
#include "core/MissionId.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Racing.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/ScenesOf.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace ModeBundles {
namespace {

constexpr std::string_view GambleWeapon = "124";

const ConfigManager& Rows() { return *ConfigManager::Instance(); }

/// Takes no name twice, and no empty one.
struct List {
    Names names;

    // The first place of a name counts: adding a, b and a again leaves a, b. As empty names are
    // dropped, callers can pass on optional fields unchecked.
    List& Add(std::string_view name) {
        if (!name.empty() && std::ranges::count(names, name) == 0)
            names.emplace_back(name);
        return *this;
    }
    List& AddAll(const Names& more) {
        for (const std::string& name : more)
            Add(name);
        return *this;
    }
    List& Scene(std::string_view scene) { return Add(Rows().GetSceneBundleName(scene)); }
    List& Scenes(const Names& scenes) {
        for (const std::string& scene : scenes)
            Scene(scene);
        return *this;
    }
    // An id without a row leaves the list as it is, so a level need not have a cutscene at its
    // start or end.
    List& Cutscene(std::string_view id) {
        const CGEntity* cutscene = Rows().GetCGEntity(id);
        return cutscene ? Scene(cutscene->addScene) : *this;
    }
    List& People() { return Add("npc_model_include").Add("npc_model_download"); }
    List& Weapons() { return AddAll(WeaponManager::Instance()->GetWeaponsBundleList()); }
    List& Gear() { return AddAll(EquipmentManager::GetAllBundlesName()); }
};

/// Extra missions play levels of the chapters, whose bundles hold them.
Names OfStory(const MissionEntity& mission, const LevelEntity& level) {
    // The chapter is the second part between underscores and stays text, with its zero: an id like
    // X_02_05 gives "02" and so "level_main_02".
    const std::string chapter = GameUtil::ToListString(level.id + "_", '_')[1];
    List list;
    list.Scene(level.scene).Cutscene(level.cgStart).Cutscene(level.cgEnd).Cutscene(mission.cg);
    list.Add("level_main_" + chapter).Add("cg_main_" + chapter);
    // The first chapter makes do with the included people; the others also name the bundle that is
    // downloaded.
    return (chapter == "01" ? list.Add("npc_model_include") : list.People()).names;
}

} // namespace

Names GetMissionBundlesName(std::string_view id) {
    const MissionEntity* mission = Rows().GetMissionEntity(id);
    // Either row may be missing, the mission's or that of the level it points to; both cases end
    // in the empty list below.
    const LevelEntity* level = mission ? Rows().GetLevelEntity(mission->level) : nullptr;
    if (!level)
        return {};
    if (MissionId(id).IsStory())
        return OfStory(*mission, *level);
    if (MissionId(id).IsOddJob())
        return List().Scene(level->scene).Add("level_special_all").People().names;
    // What is neither story nor odd job comes here, and it alone of the three needs the weapons.
    return List().Scene(level->scene).Add("level_photo_all").Weapons().People().names;
}

Names GetRacingBundlesName(std::string_view id) {
    const RacingEntity* stage = Rows().GetRacingEntity(id);
    if (!stage)
        return {};
    List list;
    list.Scene(stage->scene).Add("level_racing_all").Cutscene(stage->cgStart).Cutscene(stage->cgEnd);
    // One cutscene is enough to need the shared bundle, and a stage without any does not name it.
    if (!stage->cgStart.empty() || !stage->cgEnd.empty())
        list.Add("cg_racing");
    return list.People().Gear().names;
}

Names GetTargetBundlesName() {
    return List().Scenes(ScenesOf(Rows().lstTargetEntity)).Add("level_target_all").Weapons().names;
}

Names GetTowerBundlesName() {
    return List().Scenes(ScenesOf(Rows().lstTowerEntity)).Add("level_tower_all").People().names;
}

Names GetPvpBundlesName() { return List().Add("level_pvp_all").Weapons().Gear().names; }

Names GetGambleBundlesName() {
    Names names = List().Scenes(ScenesOf(Rows().lstGambleEntity)).Add("level_gamble_all").names;
    if (const WeaponEntity* weapon = Rows().GetWeaponEntity(GambleWeapon))
        names.push_back(weapon->bundleName);
    return names;
}

Names GetAgentNormalBundlesName(const Names& scenesOfRegion) {
    // Variants are scene names, and Scenes turns them into bundle names. Several variants in one
    // bundle therefore name it once.
    return List().Scenes(GetAgentScenesByRandom(scenesOfRegion)).Add("level_agent_all").People().names;
}

Names GetAgentLoopBundlesName() { return GetAgentNormalBundlesName(ScenesOf(Rows().lstAgentEntity)); }

Names GetAgentScenesByRandom(const Names& scenes) {
    // Here the List holds scenes and not bundles; it serves to keep a variant that two scenes
    // share from coming twice.
    List all;
    for (const std::string& scene : scenes)
        for (const std::string_view variant : GameController::Instance()->GetScenesNameAll(scene))
            all.Add(variant);
    return all.names;
}

} // namespace ModeBundles
