// What can be shot: its model can be hit and marked, and a level's things do what their places promise.
#include "Check.h"

#include "core/Layers.h"
#include "data/rows/Actors.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/kinds/SceneDropPropController.h"
#include "gameplay/missions/actions/curves/Drop.h"
#include "support/ScriptedPlayer.h"

namespace {

// Throws at the first lack, so a model without a collider is not asked for its pieces as well.
void CheckPropModel(const SceneObject& model) {
    const auto* hit = model.Get<IHitAble>();
    // The collider may sit on the model itself or be the one that its IHitAble names; either will
    // do.
    if (!hit || (!model.Get<physics::Collider>() && !hit->CurCollider()))
        throw std::runtime_error("without a collider and a component that takes hits it cannot be shot");
    // A ScenePropCollider is optional. Where there is one, only its first piece is asked for.
    const auto* thing = model.Get<ScenePropCollider>();
    if (thing && (thing->models.empty() || !thing->models.front()))
        throw std::runtime_error("it has no piece to mark");
}

// Gathers all faults of a level instead of throwing, so that one bad thing does not hide the next.
std::vector<std::string> FaultsOfThings(const SceneObject& level) {
    std::vector<std::string> faults;
    std::set<std::string> names;
    for (const ScenePropController* thing : level.GetAll<ScenePropController>(true)) {
        const std::string& name = thing->Object().name;
        if (thing->maxHp <= 0)
            faults.push_back(name + ": maxHp must be above 0");
        // The set is made anew for each level, so a name may come again in another one. Of three
        // things with one name, the second and the third are reported.
        if (!names.insert(name).second)
            faults.push_back(name + ": two things of one name count as one for a bullet");
    }
    for (const Drop* drop : level.GetAll<Drop>(true))
        if (!drop->endPoint)
            faults.push_back(drop->Object().name + ": its Drop has no endPoint");
    return faults;
}

/// What a row does is said where a level places it, and the yard has one of each.
void CheckRowsAreUsed(Findings& findings, const std::set<std::string>& used) {
    // Looks from the table to the levels: `used` has to hold the ids from all levels, or good rows
    // are reported.
    for (const ScenePropEntity& row : ConfigManager::Instance()->lstScenePropEntity)
        if (!used.contains(row.id))
            findings.Report("tables/SceneProp.tsv",
                            "row " + row.id +
                                ": no level has such a thing, so nothing says of what kind it is");
}

bool LiesOnGround(glm::vec3 point) {
    // A point at height 1 is searched from 1.3 down to 0.7, so a landing slightly above or below
    // the surface still counts.
    constexpr glm::vec3 slack(0, 0.3f, 0);
    return std::ranges::any_of(
        physics::PhysicsWorld::Current().Between(point + slack, point - slack), [](const physics::Hit& hit) {
            // One hit with either tag is enough, whatever else is met on the way.
            const std::string& tag = hit.collider->Object().tag;
            return tag == NameOf(TagType::Tag_Ground) || tag == NameOf(TagType::Tag_Building);
        });
}

/// Only the running level has its ground.
std::vector<std::string> FaultsOfLandings(ScriptedPlayer& game, const std::string& level) {
    // The mission is found by the name of its level, as loading goes by the id of the mission.
    const MissionEntity* mission =
        ConfigManager::Instance()->lstMissionEntity.First(&MissionEntity::level, level);
    if (!mission)
        return {};
    // Has to come before the search below, which asks the current world for its things and the
    // current physics for the ground under them.
    game.LoadMission(mission->id);
    std::vector<std::string> faults;
    for (const SceneDropPropController* thing : World::Current().FindAll<SceneDropPropController>())
        if (!LiesOnGround(thing->EndPos()))
            faults.push_back(thing->Object().name + ": there is no ground where it lands");
    return faults;
}

// Takes the models first and then the levels; the ids gathered from the levels serve the look at
// the table at the end.
const Check propsCheck("Props", [](Findings& findings) {
    ScriptedPlayer game;
    findings.Each("templates/Prefabs/PropModel", ".json", [](const std::string& name) {
        CheckPropModel(World::Current().templates.Get("Prefabs/PropModel/" + name));
    });
    std::set<std::string> used;
    findings.Each("templates/Bundles/MissionPrefabs", ".json", [&](const std::string& name) {
        const std::string path = "Bundles/MissionPrefabs/" + name;
        const SceneObject& level = World::Current().templates.Get(path);
        for (const ScenePropController* thing : level.GetAll<ScenePropController>(true))
            used.insert(thing->propEntityId);
        // The template answers for names, health and drops. The mission is loaded only if the
        // level has a SceneDropPropController, since the other faults need no running level.
        std::vector<std::string> faults = FaultsOfThings(level);
        if (!level.GetAll<SceneDropPropController>(true).empty())
            std::ranges::move(FaultsOfLandings(game, name), std::back_inserter(faults));
        for (const std::string& fault : faults)
            findings.Report("templates/" + path + ".json", fault);
    });
    // If only some files are meant, `used` lacks the ids from the levels left out.
    if (findings.MeansAll())
        CheckRowsAreUsed(findings, used);
});

} // namespace
