// A run of the agent mode: a path leads through one place, each walk ends where the next station begins, and
// everybody in a station has health of his kind.
#include "Check.h"

#include "app/GameController.h"
#include "core/GameUtil.h"
#include "data/rows/Modes.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/actions/Move.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "rules/agent/AgentMgr.h"
#include "support/ScriptedPlayer.h"

#include <set>

namespace {

using Casts = std::vector<const AgentEntity*>;

// One point may have several rows, and a run may meet any of them there. The pointers lead into
// the table and are good only as long as its rows stay where they are.
Casts CastsOf(const std::string& point) {
    return ConfigManager::Instance()->lstAgentEntity.Where(
        [&](const AgentEntity& row) { return row.point == point; });
}

/// Its first scene; those of one place differ in their light.
std::string_view PlaceOf(const AgentEntity& row) {
    const auto scenes = GameController::Instance()->GetScenesNameAll(row.scene);
    if (scenes.empty())
        throw std::invalid_argument("row " + row.id + " of Agent has no scene of a run");
    return scenes.front();
}

// Puts a copy of the prefab into the current world for as long as the Station lives, so that
// places can be asked of it.
struct Station {
    explicit Station(const AgentEntity& row)
        : file("templates/Bundles/MissionPrefabs/" + row.prefab + ".json"),
          root(
              World::Current().Clone(World::Current().templates.Get("Bundles/MissionPrefabs/" + row.prefab))),
          player(root.GetBelow<PlayerController>()) {
        // A station without a player begins at the origin; only End refuses it.
        begin = player ? player->GetPlace().Position() : glm::vec3(0);
    }
    // The copy belongs to this object, which takes it out of the world again.
    ~Station() { root.DestroyNow(); }
    // A second Station with the same root would destroy it twice.
    Station(const Station&) = delete;
    Station& operator=(const Station&) = delete;

    /// Where the walk leads.
    glm::vec3 End() const {
        // The walk is the Move on the player's own object, and its goal is the last waypoint of
        // the first action.
        const Move* walk = player ? player->Object().Get<Move>() : nullptr;
        if (!walk || walk->moveActions.empty() || walk->moveActions[0].waypoints.empty())
            throw std::invalid_argument("no way leads on from here");
        return walk->moveActions[0].waypoints.back().point->place.Position();
    }

    std::string file;
    // Stands before `player`, which is looked up below it: members are set in the order in which
    // they are declared.
    SceneObject& root;
    PlayerController* player;
    glm::vec3 begin;
};

void CheckPeople(const Station& station, Findings& findings) {
    for (const NpcController* person : station.root.GetAll<NpcController>(true)) {
        const AgentNpcEntity* kind = ConfigManager::Instance()->GetAgentNpcEntity(person->npcType);
        // A toolMan needs no health. For the others a kind without a row is as bad as one with 0
        // basicHp.
        if (!person->toolMan && (!kind || kind->basicHp <= 0))
            findings.Report(station.file, person->Name() + " has no health: his kind has none in AgentNpc");
    }
}

// Each row of the one point has to end where the first row of the next point begins. Neither list
// may be empty; CheckPath sees to that.
void CheckWalk(const Casts& from, const Casts& to, Findings& findings) {
    constexpr float Step = 0.1f; ///< metres that nobody sees
    // The copy is gone at the end of this statement; only the position is kept from it.
    const glm::vec3 next = Station(*to.front()).begin;
    for (const AgentEntity* row : from) {
        const Station station(*row);
        if (glm::distance(station.End(), next) > Step)
            findings.Report(station.file, "the walk does not end where " + to.front()->prefab + " begins");
    }
}

// Throws for a path that makes no sense as a whole, and reports walks that miss their goal one by
// one. All points are looked up before the first walk is measured, so CheckWalk gets no empty
// list.
void CheckPath(const std::string& path, Findings& findings) {
    constexpr std::size_t Longest = 5;
    std::vector<Casts> stations;
    // Holds the place of each row of each point, so a single row that lies elsewhere makes it two.
    std::set<std::string_view> places;
    for (const std::string& point : GameUtil::ToListString(path, '-')) {
        stations.push_back(CastsOf(point));
        if (stations.back().empty())
            throw std::invalid_argument(path + ": no row of Agent has the point " + point);
        for (const AgentEntity* row : stations.back())
            places.insert(PlaceOf(*row));
    }
    if (stations.empty() || stations.size() > Longest || places.size() != 1)
        throw std::invalid_argument("'" + path + "' needs one to five points, all in one place");
    // Three points make two walks, and a single point makes none. Adding to i instead of
    // subtracting from the unsigned size keeps this right for small lists.
    for (std::size_t i = 0; i + 1 < stations.size(); ++i)
        CheckWalk(stations[i], stations[i + 1], findings);
}

const Check runsCheck("Runs", [](Findings& findings) {
    const std::string paths = "templates/managers/AgentMgr.json";
    // The stations and the list of paths depend on each other, so a change to either asks for the
    // whole check.
    if (!findings.Means("MissionPrefabs/Agent_") && !findings.Means(paths))
        return;
    const ScriptedPlayer game;
    const AgentMgr& agent = *AgentMgr::Instance();
    // Each Station lives for one call, so the copies do not pile up in the world.
    for (const AgentEntity& row : ConfigManager::Instance()->lstAgentEntity)
        CheckPeople(Station(row), findings);
    // What is thrown below ends the search and is reported against the list of paths. What
    // CheckWalk has reported until then stays with the file of its station.
    try {
        for (const std::string& path : agent.pathList)
            CheckPath(path, findings);
        // A region names its paths by their index: "0-2" needs at least three of them. The value
        // is not used; `at` is called because it throws for an index that is not there.
        for (const AgentMgr::NormalElement& region : agent.normals)
            for (const std::string& index : GameUtil::ToListString(region.paths, '-'))
                agent.pathList.at(static_cast<std::size_t>(GameUtil::ToInt(index)));
    } catch (const std::exception& fault) {
        findings.Report(paths, fault.what());
    }
});

} // namespace
