// Everybody who sits or rides is shot, and then who stands: all have to end lying on something.
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "life/Fallen.h"
#include "life/Felling.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

namespace {

using animation::Limb;

/// Who falls together: a driver takes all aboard with him.
enum class Group { Seated, Drivers, Standing };
struct Volley {
    double after; ///< seconds
    Group group;
};
// Those who sit are shot before the drivers, since a driver's fall would take his passengers along
// before each had been shot himself. An `after` of 0 means as soon as the volley before has been
// judged. The 15 seconds let the level go on, and whoever sits by then is next.
constexpr Volley Volleys[]{{4, Group::Seated},  {0, Group::Drivers}, {15, Group::Seated}, {0, Group::Drivers},
                           {15, Group::Seated}, {0, Group::Drivers}, {0, Group::Standing}};

// Needs a model with colliders, which is why `FellGroup` asks for both before it calls `GroupOf`.
glm::vec3 PlaceOfLimb(const NpcController& person, Limb limb) {
    return person.Model()->GetBodyColliderByBone(limb)->GetPlace().Position();
}

Group GroupOf(const NpcController& person) {
    constexpr float sitting = 0.75f; // metres that the hips are above the feet
    if (const VehicleController* carrier = person.CurVehicle())
        return carrier->CheckDriver(person.Object()) ? Group::Drivers : Group::Seated;
    // Without a vehicle the pose decides: hips 0.5 m above the feet are seated, 0.75 m or more are
    // standing.
    return PlaceOfLimb(person, Limb::Hips).y - person.GetPlace().Position().y < sitting ? Group::Seated
                                                                                        : Group::Standing;
}

/// Answers how many of them do not lie when the result of a victory would open.
int FellGroup(const Order& order, ScriptedPlayer& player, const std::string& when, Group group) {
    constexpr float look = 0.1f; // seconds
    constexpr float longest = 6; // seconds that a film waits for somebody to lie still
    const MissionCtrl& mission = *MissionCtrl::Current();
    std::vector<std::pair<Ref<NpcController>, std::string>> shot;
    // Goes over a copy, so that the loop holds even if a shot changes the mission's own list.
    for (const Ref<NpcController>& npc : std::vector(mission.AllNpcList))
        if (npc && npc->IsAlive() && npc->Object().IsActive() && npc->Model() &&
            !npc->Model()->bodyColliders.empty() && GroupOf(*npc) == group && CanBeShot(*npc)) {
            // The name is put together before the shot, because it tells the animation and the
            // vehicle he was shot in.
            shot.emplace_back(npc, npc->Name() + " (" + npc->CurAnimId() +
                                       (npc->CurVehicle() ? " in " + npc->CurVehicle()->Name() : "") + ")");
            FellFromTheRoof(*npc);
        }
    if (shot.empty())
        return 0;
    std::vector<Fallen> fallen;
    for (const auto& [npc, name] : shot)
        fallen.emplace_back(*npc);
    const auto areStill = [&] { return std::ranges::all_of(fallen, &Fallen::LiesStill); };
    // Runs for the whole settlement interval even if all lie still earlier, then on until they do,
    // but to no more than about 6 seconds. With an interval of 3, people who are still after 2 are
    // judged at 3, and one who never rests at about 6.
    for (float now = 0; now < mission.settlementIntervalPass || (now < longest && !areStill()); now += look) {
        player.Run(look);
        std::ranges::for_each(fallen, &Fallen::Watch);
    }
    player.Run(look);
    int faults = 0;
    for (std::size_t i = 0; i < shot.size(); ++i) {
        const auto& [npc, name] = shot[i];
        // Whoever is gone, inactive or still alive has no fall to be judged. `continue` keeps `i`
        // in step, as `fallen` has the order of `shot`.
        if (!npc || npc->IsAlive() || !npc->Object().IsActive())
            continue;
        const std::string fault = fallen[i].Fault(look);
        if (fault.empty())
            continue;
        ++faults;
        std::printf("%s: %s %s\n", when.c_str(), name.c_str(), fault.c_str());
        if (!order.pictures.empty())
            DrawFallen(player, *npc, order.pictures + "/" + when + " " + npc->Name() + ".png");
    }
    return faults;
}

int FellAll(const Order& order, const std::string& level) {
    ScriptedPlayer player({.save = "meets " + level, .seed = order.seed});
    BeginWithoutEnd(player, level);
    int faults = 0, number = 0;
    // One player goes through all volleys, so each meets what the earlier ones left. The number
    // also counts volleys that found nobody, so "Main_01_01 3" is the third line of `Volleys`.
    for (const Volley& volley : Volleys) {
        player.Run(volley.after);
        faults += FellGroup(order, player, level + " " + std::to_string(++number), volley.group);
    }
    return faults;
}

} // namespace

int FellWhoSits(const Order& order) { return FellInEachLevel(order, FellAll); }
