// Vehicles, their roads and their riders.
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

// `place` is a distance along the road. The vehicle is turned the way the road runs there, so that
// it doesn't start askew. It has no script of its own yet; AddTraffic appends the one that moves
// it.
Json EmptyVehicle(const VehicleKind& kind, const Road& road, float place, const std::string& name) {
    return {{"name", name},
            {"position", ToJson(road.At(place))},
            {"angles", ToJson({0, YawOf(road.Along(place)), 0})},
            {"components",
             Json::array(
                 {{{"type", "VehicleController"}, {"entityId", kind.row}, {"moveSpeed", kind.Speed()}}})}};
}

// The order starts with the level. A delay is only written when there is one, so vehicles that
// leave at once have no such field.
Json Drive(const Road& road, float from, float to, const char* mode, float delay) {
    Route route("", "201");
    route.BeginAt(road.At(from), "201");
    route.Go(road.Between(from, to), "201");
    Json order = route.Order(Json::array({EventOf("LevelStart")}), mode);
    if (delay > 0)
        order["delay"] = Rounded(delay);
    return {{"type", "Move"}, {"moveActions", Json::array({order})}};
}

/// What such a vehicle can come round as.
std::vector<const VehicleKind*> KindsLike(const VehicleKind& kind, const Vocabulary& vocabulary) {
    // A kind that doesn't come round stands alone. Otherwise the kind itself meets the condition
    // below too, so the list is never empty, which the remainder in AddTraffic relies on.
    if (!kind.comesRound)
        return {&kind};
    std::vector<const VehicleKind*> kinds;
    for (const auto& [name, other] : vocabulary.vehicles)
        if (other.comesRound && other.category == kind.category)
            kinds.push_back(&other);
    return kinds;
}

/// Evenly apart, and each another one than those next to it. Where a road ends, those that are on their way
/// drive out of sight and stay there, and others come in their places.
void AddTraffic(Draft& draft, const Phrase& said, const VehicleKind* kind) {
    // Both phrases end with the road and begin with the count, so the last value and the first
    // number fit either of them, whether or not a kind stands between.
    const auto found = draft.level.spots.Roads().find(said.values.back());
    if (found == draft.level.spots.Roads().end() || !kind)
        said.line.Refuse(draft.level.place->name + " has no such road, or there is no such vehicle");
    const Road& road = *found->second;
    const auto count = static_cast<int>(said.Number());
    const std::vector<const VehicleKind*> kinds = KindsLike(*kind, draft.stock.vocabulary);
    const auto add = [&](int turn, float place, Json script) { // the turn in which it comes by
        // Counted over the whole list, so a second phrase about traffic goes on with the numbers
        // instead of using them again.
        const std::string name = "traffic " + std::to_string(draft.traffic.size() + 1);
        // Turns that follow each other get different kinds as long as there are at least two. With
        // three kinds, turns 2, 3 and 4 draw the kinds 2, 0 and 1.
        const VehicleKind& drawn = *kinds[static_cast<std::size_t>(turn) % kinds.size()];
        draft.traffic.push_back(EmptyVehicle(drawn, road, place, name));
        draft.traffic.back()["components"].push_back(std::move(script));
    };
    for (int i = 0; i < count; ++i) {
        // Three vehicles on a road of 300 start at 0, 100 and 200.
        const float place = road.Length() * static_cast<float>(i) / static_cast<float>(count);
        // One lap from its own place brings each back to where it began, so the loop has no jump.
        // The end of the way lies beyond the road's length for all but the first.
        if (road.isRound) {
            add(i, place, Drive(road, place, place + road.Length(), "Loop", 0));
            continue;
        }
        // Those already on the way, numbered from the far end, since the foremost passes first.
        // With three on 300, the one at 200 has turn 0 and the one at 100 has turn 1. The one at 0
        // is left out here, because the vehicle added next starts there.
        if (i > 0)
            add(count - 1 - i, place, Drive(road, place, road.Length(), "Once", 0));
        // How far behind the start of the road the newcomer would be. In the same example i = 0
        // waits for nothing and has turn 2, i = 2 waits for 100 and has turn 3, i = 1 waits for
        // 200 and has turn 4. So the gaps of 100 go on, and so does the row of kinds.
        const float before = i == 0 ? 0 : road.Length() - place;
        add(i == 0 ? count - 1 : 2 * count - 1 - i, 0,
            Drive(road, 0, road.Length(), "Reset", before / kind->Speed()));
    }
}

constexpr Word<Draft> vehicleSettings[]{
    {"traffic # on *",
     [](Draft& draft, const Phrase& said) {
         AddTraffic(draft, said, draft.stock.vocabulary.FindVehicle("car"));
     }},
    {"traffic # * on *",
     [](Draft& draft, const Phrase& said) {
         AddTraffic(draft, said, draft.stock.vocabulary.FindVehicle(said.Text(1)));
     }},
};

constexpr Word<Actor> vehicleTraits[]{
    {"tanks #",
     [](Actor& actor, const Phrase& said) {
         const Vehicle* vehicle = actor.person.vehicle ? &*actor.person.vehicle : nullptr;
         const double count = said.Number();
         // The count may go from 1 up to the weak points of this kind of vehicle. Someone without
         // a vehicle is refused first, so the pointer is not followed then.
         if (!vehicle || count < 1 || count > static_cast<double>(vehicle->kind->weakPoints))
             said.line.Refuse(actor.person.name + " does not have " + said.Text() + " weak points");
         const auto& weakest = actor.draft.stock.weakest;
         const auto damage = weakest.find(actor.draft.level.id);
         // One less than the full damage makes the last hit suffice: with damage 10 and three
         // tanks maxHp is 29, two hits leave 9 and the third ends it. For a single tank, or a
         // level without an entry, the npc keeps its values.
         if (count > 1 && damage != weakest.end()) // a stronger weapon needs as many
             actor.npc.update({{"maxHp", count * damage->second - 1}, {"mostOfVitalPart", damage->second}});
     }},
};

} // namespace

constinit const Topic VehicleWords{.settings = vehicleSettings, .traits = vehicleTraits};

} // namespace levels
