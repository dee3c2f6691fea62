// How people board vehicles, walk about on them and get out.
#include "levels/writing/Actor.h"

#include <utility>

namespace levels {

namespace {

/// The exit nearest to a point.
std::size_t ExitOf(const VehicleKind& kind, const Pose& pose, glm::vec3 near) {
    std::size_t best = 0;
    for (std::size_t i = 1; i < kind.exits.size(); ++i)
        if (glm::distance(pose.ToWorld(kind.exits[i]), near) <
            glm::distance(pose.ToWorld(kind.exits[best]), near))
            best = i;
    return best;
}

bool HasCall(const Step& step, const Answer& answer) {
    return answer.reason.form == "*" && std::ranges::any_of(step.endings, [&](const Phrase& ending) {
               return ending.form == "call *" && ending.Text() == answer.reason.Text();
           });
}

} // namespace

/// Where it stands when he boards it or leaves it: where it has called him, or where he left it, or else as
/// near as it ever waits.
Pose Actor::StopOf(const Spot& seat, glm::vec3 near) {
    if (const auto known = stops_.find(seat.vehicle); known != stops_.end())
        return known->second;
    const auto places = draft.level.Find(seat.vehicle)->Places();
    const auto distance = [&](const auto& place) {
        const bool calls = answering_ && HasCall(*place.first, *answering_);
        return std::tuple(!calls, place.first->doing.empty(), glm::distance(place.second.at, near));
    };
    return stops_[seat.vehicle] = std::ranges::min_element(places, {}, distance)->second;
}

Spot Actor::OnFoot(const Spot& spot) {
    if (spot.vehicle.empty())
        return spot;
    const std::vector<glm::vec3>& exits = draft.level.Find(spot.vehicle)->vehicle->kind->exits;
    const Pose pose = StopOf(spot, spot.at);
    const glm::vec3 at = exits.empty() ? pose.at : pose.ToWorld(exits.front());
    return {.name = spot.vehicle + " exit", .at = at, .from = draft.site.ground.Shore(at)};
}

void Actor::Ride(Route& route, const Step& step, Spot& here) {
    const Spot goal = draft.site.Settled(*step.spot), from = std::exchange(here, goal);
    if (from.vehicle == goal.vehicle)
        return WalkOnDeck(route, step, from, goal);
    const auto exitOf = [&](const Spot& seat, glm::vec3 near) {
        const VehicleKind& kind = *draft.level.Find(seat.vehicle)->vehicle->kind;
        const Pose pose = StopOf(seat, near);
        const std::size_t exit = ExitOf(kind, pose, near);
        const glm::vec3 at = kind.exits.empty() ? pose.at : pose.ToWorld(kind.exits[exit]);
        return std::pair(exit,
                         Spot{.name = seat.vehicle + " exit", .at = at, .from = draft.site.ground.Shore(at)});
    };
    Spot start = from, end = goal;
    if (!from.vehicle.empty()) {
        const auto [exit, ground] = exitOf(from, goal.at);
        GetOut(route, from, exit);
        start = ground;
    }
    if (!goal.vehicle.empty())
        end = exitOf(goal, start.at).second;
    const Way way = draft.WayBetween(start, end, step.line);
    if (person.IsWanted())
        draft.aims.insert(draft.aims.end(), way.begin(), way.end());
    route.Go(way, AnimationOf(step.gait, step.held, {}),
             draft.stock.vocabulary.DoingOf(step.gait, step.line).speed);
    if (!goal.vehicle.empty())
        Board(route, step, here);
    else if (const auto facing = FacingAt(step, goal); facing && !step.doing.empty())
        route.Turn(*facing);
}

void Actor::WalkOnDeck(Route& route, const Step& step, const Spot& from, const Spot& to) {
    if (from.name == to.name)
        return;
    route.GoOn([&](glm::vec3 point) {
        std::vector<Json>& aboard = draft.aboard[to.vehicle];
        const std::string id = to.vehicle + " point " + std::to_string(aboard.size() + 1);
        aboard.push_back({{"id", id}, {"name", id}, {"position", ToJson(point)}});
        return Json("@" + id);
    });
    route.Go({from.within, to.within}, AnimationOf(step.gait, step.held, {}));
    route.Turn(to.facing.value_or(0));
    route.GoOn(nullptr);
}

/// In no time: he stands beside it, and then he sits. In an answer only that goes on: his timetable would
/// lead him away from there once more.
void Actor::Board(Route& route, const Step& step, const Spot& seat) {
    const std::string ride = answering_ && !goesHome_ ? " " + std::to_string(++rides_) : "";
    const Json call = CallOf(person.name, "boards " + seat.name + ride),
               sits = CallOf(person.name, ride.empty() ? "goes on" : "sits" + ride);
    route.Throw(call);
    route.Stay(AnimationOf("", "", {}), Route::Forever);
    if (!ride.empty())
        route.GoOnAfter(sits);
    Add("Drive", "driveActions",
        {{"triggerEvents", Json::array({call})},
         {"completeEvents", Json::array({sits})},
         {"vehicleCtrl", "@" + seat.vehicle},
         {"isDriver", step.doing == "drive"},
         {"driveAnim", AnimationOf(step.doing, step.held, seat)},
         {"position", ToJson(seat.within)},
         {"eulerAngle", ToJson({0, seat.facing.value_or(0), 0})}});
}

/// An event at a point of a route is always about whoever gets there, and this one is about the vehicle. It
/// takes no time: he may be on foot, and would sit in the air.
void Actor::GetOut(Route& route, const Spot& seat, std::size_t exit) {
    const std::string ride = " " + std::to_string(++rides_);
    const Json call = CallOf(person.name, "gets out" + ride), isOut = CallOf(person.name, "is out" + ride);
    Json event = EventOf("LeaveVehicle", person.name);
    event["target"] = "@" + seat.vehicle;
    event["parameters"] = Json::array({std::to_string(exit)});
    const std::string sits = AnimationOf("ride", "", {});
    Add("Anim", "animActions",
        {{"triggerEvents", Json::array({call})}, {"completeEvents", Json::array({event, isOut})}});
    route.Throw(call);
    route.Stay(sits, Route::Forever);
    route.GoOnAfter(isOut);
}

void Actor::GetOutOfAll(Route& route) {
    std::set<std::string> known;
    for (const Step* step : person.AllSteps())
        if (step->spot && !step->spot->vehicle.empty() && known.insert(step->spot->vehicle).second)
            GetOut(route, *step->spot, 0);
}

/// Neither the dead hear that their vehicle has got away, nor whoever it has left behind.
void Actor::GoneWithVehicles() {
    if (!person.IsTarget() || person.vehicle)
        return;
    for (const Person& vehicle : draft.level.people) {
        if (!vehicle.vehicle || !vehicle.GetsAway() || !person.RidesOn(vehicle.name))
            continue;
        Route route(person.name, "2104");
        route.Throw(EventOf("ReachEndPoint", person.name));
        route.Stay("2104", Route::Forever);
        Json order = route.Order(Json::array({CallOf(vehicle.name, "has gone")}), "Once");
        order["aboard"] = "@" + vehicle.name;
        Add("Move", "moveActions", std::move(order));
        draft.LostBy("TargetArrived", person.name);
    }
}

/// Or he would stand beside it during the briefing.
void Actor::BeginAboard(Json& written) const {
    if (home_.vehicle.empty())
        return;
    written["position"] = ToJson(home_.within);
    written["angles"] = ToJson({0, home_.facing.value_or(0), 0});
    if (person.steps.front().doing == "drive")
        draft.drivers[home_.vehicle] = person.name;
}

} // namespace levels
