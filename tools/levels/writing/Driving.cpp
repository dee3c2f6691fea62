// How vehicles follow their timetables, and what stands still and moves its parts.
#include "levels/writing/Actor.h"

namespace levels {

namespace {
constexpr const char* Drives = "201";
constexpr float OnItsLoad = 3; ///< metres over the road: the chest of who stands there
} // namespace

Json Actor::VehicleValues() const {
    const Vehicle& vehicle = *person.vehicle;
    Json values{{"type", "VehicleController"},
                {"entityId", vehicle.kind->row},
                {"defaultAnimId", AnimationOf(person.steps.front().doing, "", {})},
                {"modelRandom", false},
                {"moveSpeed", vehicle.kind->Speed()},
                {"maxHp", 1},
                {"container", "@" + person.name + " seats"}};
    if (vehicle.kind->category == VehicleKind::Boat)
        values["rotateSpeed"] = 1.5;
    if (!vehicle.road)
        values["invincible2All"] = true;
    return values;
}

void Actor::Runs(double speed, double share) {
    if (person.vehicle)
        npc["moveSpeed"] = share * person.vehicle->kind->Speed();
    else
        npc["runSpeed"] = speed;
}

/// Whatever its answers are: the timetable of each person aboard has at most one line after he has left.
std::vector<std::string> Actor::TargetsAboard() const {
    std::vector<std::string> names;
    for (const Person& rider : draft.level.people)
        if (person.vehicle && rider.IsTarget() && rider.RidesOn(person.name))
            names.push_back(rider.name);
    return names;
}

bool Actor::IsFollowed() const {
    return person.IsTarget() || std::ranges::any_of(draft.level.people, [&](const Person& rider) {
               return draft.level.IsSuspect(rider) &&
                      std::ranges::any_of(rider.AllSteps(), [&](const Step* step) {
                          return step->spot && step->spot->vehicle == person.name;
                      });
           });
}

void Actor::DriveTo(Route& route, const Step& step, Spot& here) {
    const Road* road = person.vehicle->road.get();
    if (!road)
        return;
    float place = road->marks.at(step.spot->name);
    if (road->isRound)
        place += std::ceil((place_ - place) / road->Length()) * road->Length();
    if (place < place_)
        step.line.Refuse(step.spot->name + " lies behind " + here.name + " on the " + road->name);
    here = *step.spot;
    if (IsFollowed())
        draft.AimAlong({person.vehicle->At(place).at}, OnItsLoad);
    if (!road->isRound && (place == 0 || place == road->Length()))
        here.kind = Spot::Kind::Exit; // nobody sees the ends of a road
    if (place > place_)
        DriveOn(route, place, step.gait == "run" ? 2 : 1, here.IsHidden() && IsFollowed() && step.Leaves());
}

void Actor::DriveOn(Route& route, float place, double speed, bool leaves) {
    const Vehicle& vehicle = *person.vehicle;
    const Way way = vehicle.road->Between(place_ - vehicle.behind, place - vehicle.behind);
    place_ = place;
    const auto metres = static_cast<float>(speed * double(npc["moveSpeed"])); // a second
    const auto [seen, rest] =
        leaves ? WhileSeen(way, metres, vehicle.kind->size.z / 2) : std::pair(way, Way());
    route.Go(seen, Drives, speed);
    if (!rest.empty())
        GetAway(route), route.Go(rest, Drives, speed);
    if (IsFollowed())
        draft.AimAlong(way, OnItsLoad);
}

float Actor::EndOfRound() const {
    constexpr float nearly = 0.001f; // of a round
    const Road& road = *person.vehicle->road;
    if (!road.isRound)
        return road.Length();
    const float rounds = std::ceil((place_ - person.Begins()) / road.Length() - nearly);
    return person.Begins() + std::max(1.f, rounds) * road.Length();
}

/// Joins at the nearest of many points, so that it never turns back.
void Actor::DriveFromAnywhere(const Json& triggers, const Spot& goal,
                              const std::function<void(Route&)>& arrive) {
    constexpr float apart = 0.9f;
    const Road& road = *person.vehicle->road;
    const float behind = person.vehicle->behind, end = road.marks.at(goal.name);
    Route route(person.name, Drives);
    for (float place = road.isRound ? end - road.Length() + 1 : 0; place < end; place += apart)
        route.BeginAt(road.At(place - behind), Drives);
    route.Go({road.At(end - behind - 0.5f), road.At(end - behind)}, Drives);
    if (IsFollowed())
        draft.AimAlong({road.At(end - behind)}, OnItsLoad);
    arrive(route);
    Add("Flee", "fleeActions", route.Order(triggers, "Once"));
    place_ = end;
}

} // namespace levels
