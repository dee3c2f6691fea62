// Whoever flees by the grid stands on an open cell, and a way leads from there to each of his exits.
#include "Check.h"

#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/actions/Flee.h"
#include "gameplay/missions/paths/PathController.h"
#include "support/ScriptedPlayer.h"

namespace {

// Gives the first fault as the end of a sentence that begins with the name of the fleeing one, or
// an empty text. The order matters: the grid is known to exist before it is asked for cells and
// ways.
std::string FaultOfFlight(const Flee& script, const Flee::FleeAction& order, PathController* grid) {
    const glm::vec3 start = script.GetPlace().Position();
    if (!grid || !grid->HasGrid())
        return "flees in a place without a grid";
    if (order.waypoints.empty())
        return "has no exit";
    if (!grid->CheckAbleThrough(start))
        return "stands on a shut cell";
    // An exit that points to no object counts as one without a way, and is tested first because
    // its place is read next. Exits are numbered from 1 in the report.
    for (std::size_t i = 0; i < order.waypoints.size(); ++i)
        if (const Ref<SceneObject>& exit = order.waypoints[i].point;
            !exit || grid->GetPath(start, exit->place.Position()).empty())
            return "finds no way to his exit " + std::to_string(i + 1);
    return "";
}

void CheckFlights(const SceneObject& level, const std::string& scene, const std::string& file,
                  Findings& findings) {
    World& world = World::Current();
    // The scene is cloned only when the first order that uses the grid turns up, and then serves
    // all orders of this level.
    Ref<SceneObject> place;
    for (const Flee* script : level.GetAll<Flee>(true)) {
        for (const Flee::FleeAction& order : script->fleeActions) {
            if (!order.UsesGrid())
                continue;
            if (!place) {
                place = &world.Clone(world.templates.GetScene(scene));
                // The grid is built after the clone is in the world. If no controller exists,
                // FaultOfFlight gets a null pointer and reports a place without a grid.
                if (PathController::Instance)
                    PathController::Instance->CreateGrid();
            }
            if (const std::string fault = FaultOfFlight(*script, order, PathController::Instance.Get());
                !fault.empty())
                findings.Report(file, script->Object().name + " " + fault);
        }
    }
    // The clone must go before the next level brings its own scene into the same world.
    if (place)
        place->DestroyNow();
}

const Check flightsCheck("Flights", [](Findings& findings) {
    const std::string folder = "templates/Bundles/MissionPrefabs";
    // Made at the first file that is looked at, so a run without such files sets up no player.
    std::optional<ScriptedPlayer> game;
    findings.Each(folder, ".json", [&](const std::string& name) {
        if (!game)
            game.emplace();
        // The row tells in which scene the level plays. A prefab without a row has no scene to try
        // and is skipped.
        if (const LevelEntity* row = ConfigManager::Instance()->GetLevelEntity(name))
            CheckFlights(World::Current().templates.Get("Bundles/MissionPrefabs/" + name), row->scene,
                         folder + "/" + name + ".json", findings);
    });
});

} // namespace
