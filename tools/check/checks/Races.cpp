// A race can be driven without a blow, and ends where it should.
#include "Check.h"

#include "data/rows/Actors.h"
#include "data/tables/ConfigManager.h"
#include "engine/physics/Colliders.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingObstaclePass.h"
#include "gameplay/racing/road/RacingObstacleSpringboard.h"
#include "gameplay/racing/road/RacingRoad.h"
#include "gameplay/racing/road/RacingTrackCtrl.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"
#include "support/ScriptedPlayer.h"

#include <bitset>

namespace {

// Measured from the gate to the end of the last block, see FaultOfStage.
constexpr float RoadBehindGate = 300; ///< metres into which the winner rolls

/// What costs hit points, as a box along the road.
struct Hurdle {
    std::string name;
    // Corners in the block's own metres, with z along the road; the searches below compare only x
    // and z.
    glm::vec3 low, high;
};

// Leaves out what has no box and what does no harm, so the searches below need not ask again.
std::vector<Hurdle> HurdlesOn(const SceneObject& block) {
    std::vector<Hurdle> hurdles;
    for (const auto* obstacle : block.GetAll<RacingObstacleCtrl>(true)) {
        const auto* row = RacingMgr::Instance()->GetObstacleEntity(obstacle->GetObstacleType());
        const auto* box = obstacle->Object().Get<physics::BoxCollider>();
        // The damage in the table goes before the obstacle's own HurtValue, which counts only when
        // there is no row.
        if (!box || (row ? row->damage : obstacle->HurtValue) <= 0)
            continue;
        const Place& place = obstacle->GetPlace();
        // Half the extent along the axes of the road, also for a turned box. One of 2 by 6 m
        // turned by 90 degrees has its Right along z and its Forward along x, which gives 3 m in x
        // and 1 m in z.
        const glm::vec3 half =
            (glm::abs(place.Right()) * box->Size().x + glm::abs(place.Forward()) * box->Size().z) / 2.f;
        hurdles.push_back({obstacle->Object().name, place.Position() - half, place.Position() + half});
    }
    return hurdles;
}

/// Drives a block from one kerb on, always as far to each side as a calm player gets, and answers where there
/// is no way any more.
std::optional<float> FindWall(const std::vector<Hurdle>& hurdles, float length, bool fromRight) {
    // At most half a metre aside on five metres of road: that is the calm player.
    constexpr float step = 5, lane = 0.5f; // metres on, and at most so many to the side
    constexpr glm::vec2 car{1.4f, 2.6f};   // half of it, with a little room
    // With half a metre each, the lanes run from x = -10 for index 0 over 0 for index 20 to +10
    // for index 40.
    constexpr int lanes = 41;
    // The lanes in which the car can be by now, over all ways of driving up to here.
    std::bitset<lanes> open;
    open.set(fromRight ? lanes - 1 : 0);
    for (float z = 0; z < length; z += step) {
        // Each open lane opens its neighbours too: 00100 becomes 01110. What is shifted past
        // either end is dropped, so no way leads off the road.
        open |= open << 1 | open >> 1;
        for (int i = 0; i < lanes; ++i) {
            const float x = static_cast<float>(i - lanes / 2) * lane;
            // A hurdle closes each lane where the car would touch it during this step. One from x
            // = -1 to 1 closes those with x between -2.4 and 2.4, which are indices 16 to 24. If
            // it reaches from z = 20 to 22, it does so in the steps that begin at 15 and 20.
            for (const Hurdle& each : hurdles)
                if (x > each.low.x - car.x && x < each.high.x + car.x && z + step > each.low.z - car.y &&
                    z < each.high.z + car.y)
                    open.reset(static_cast<std::size_t>(i));
        }
        // Closed lanes can open again only from a neighbour, so once none is left there is no way
        // on.
        if (open.none())
            return z;
    }
    // Nothing in the optional means that the block can be passed.
    return {};
}

/// Whoever comes down from a springboard has had no time to look.
std::string FaultOfLanding(const SceneObject& block, float length, const std::vector<Hurdle>& hurdles) {
    // Metres behind the board between which one may come down, and the room to each side. For a
    // board at z = 10, hurdles between 125 and 190 count.
    constexpr float first = 115, last = 180, half = 2;
    for (const auto* board : block.GetAll<RacingObstacleSpringboard>(true)) {
        const glm::vec3 from = board->GetPlace().Position();
        // In a block of 200 m the board may stand at 20 m at the latest, because only this block's
        // hurdles are known here.
        if (from.z + last > length)
            return "a springboard so late that one lands in the next block";
        for (const Hurdle& each : hurdles)
            if (each.low.x < from.x + half && each.high.x > from.x - half && each.low.z < from.z + last &&
                each.high.z > from.z + first)
                return "one lands on " + each.name;
    }
    return "";
}

void CheckBlock(const SceneObject& block, float length,
                const std::function<void(const std::string&)>& report) {
    const std::vector<Hurdle> hurdles = HurdlesOn(block);
    // Asked from both kerbs: a gap within reach from the left may be too far off for a car that
    // comes from the right.
    for (const bool fromRight : {false, true})
        if (const auto wall = FindWall(hurdles, length, fromRight))
            report("no way past what stands " + std::to_string(std::lround(*wall)) + " m into " + block.name);
    if (const std::string fault = FaultOfLanding(block, length, hurdles); !fault.empty())
        report(block.name + ": " + fault);
}

// Looks at the first list of blocks only. There has to be one, which CheckRace makes sure of
// before it calls this.
std::string FaultOfStage(const RacingRoad& road, float length) {
    const auto& blocks = road.stageElements.front().stageList;
    std::vector<float> gates;
    // Turns the gate's place in its block into metres from the start: 50 m into the third block of
    // 200 m is 450.
    for (std::size_t i = 0; i < blocks.size(); ++i)
        for (const auto* gate : blocks[i]->GetAll<RacingObstaclePass>(true))
            gates.push_back(static_cast<float>(i) * length + gate->GetPlace().Position().z);
    if (blocks.size() < 2)
        return "a stage needs two blocks";
    // Comes before the last test, which takes the first gate and needs one to be there.
    if (gates.size() != 1)
        return "a stage needs one gate and has " + std::to_string(gates.size());
    // Three blocks of 200 m with the gate at 250 leave 350 m, which is enough; with the gate at
    // 350 only 250 are left.
    return static_cast<float>(blocks.size()) * length - gates.front() < RoadBehindGate
               ? "the road ends too soon after the gate"
               : "";
}

void CheckRace(const RacingRoad& road, bool isInfinite,
               const std::function<void(const std::string&)>& report) {
    const auto* track =
        World::Current().templates.Get("Bundles/Racing/Prefabs/Track_01").Get<RacingTrackCtrl>();
    // One length holds for all blocks: where the end point of this track lies along z.
    const float length = track->EndPoint->place.Local().position.z;
    // Leaves here, since FaultOfStage takes the first list without asking whether there is one.
    if (road.stageElements.empty())
        return report("has no road");
    for (const RacingStageElement& element : road.stageElements) {
        if (element.stageList.empty())
            report("a list without blocks");
        for (const Ref<SceneObject>& block : element.stageList)
            CheckBlock(*block, length, report);
    }
    // An infinite race is not asked for a gate or for road behind it.
    if (const std::string fault = isInfinite ? "" : FaultOfStage(road, length); !fault.empty())
        report(fault);
}

/// The bodies of straw belong to the road.
void CheckPeople(const SceneObject& level, const std::function<void(const std::string&)>& report) {
    for (const auto* person : level.GetAll<NpcController>(true)) {
        const NpcEntity* row = ConfigManager::Instance()->GetNpcEntity(person->npcEntityId);
        // Someone without a row in the table is passed over. The body goes by the start of the
        // prefab's name, the right to it by the class.
        if (row && row->prefab.starts_with("Restless_") && !dynamic_cast<const RacingZombieCtrl*>(person))
            report(person->Object().name + " has the body of a straw doll");
    }
}

const Check racesCheck("Races", [](Findings& findings) {
    const std::string folder = "templates/Bundles/MissionPrefabs";
    // Started with the first level that is handed over, and then kept for the others; if there is
    // none, no game is started.
    std::optional<ScriptedPlayer> game;
    findings.Each(folder, ".json", [&](const std::string& name) {
        if (!game)
            game.emplace();
        const auto report = [&](const std::string& fault) {
            findings.Report(folder + "/" + name + ".json", fault);
        };
        const SceneObject& level = World::Current().templates.Get("Bundles/MissionPrefabs/" + name);
        // Asked of levels without a race too: there a straw body is just what must not be.
        CheckPeople(level, report);
        const auto* race = level.Get<RacingCtrl>();
        // Both components are needed, the road for its blocks and the race to tell whether it is
        // infinite.
        if (const auto* road = level.Get<RacingRoad>(); road && race)
            CheckRace(*road, race->infinite, report);
    });
});

} // namespace
