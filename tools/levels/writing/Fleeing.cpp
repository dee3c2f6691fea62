// Where somebody goes who may be anywhere on his ways when something happens.
#include "levels/writing/Actor.h"

namespace levels {

namespace {

float LengthOf(const Way& way) {
    float length = 0;
    for (std::size_t i = 1; i < way.size(); ++i)
        length += glm::distance(way[i - 1], way[i]);
    return length;
}

/// With a point every few metres, so that whoever is on it has one nearby.
Way WithStones(const Way& way) {
    constexpr float apart = 3.5f;
    Way stones{way.front()};
    for (std::size_t i = 1; i < way.size(); ++i) {
        const float count = std::ceil(glm::distance(way[i - 1], way[i]) / apart);
        for (float stone = 1; stone <= count; ++stone)
            stones.push_back(glm::mix(way[i - 1], way[i], stone / count));
    }
    return stones;
}

/// Current and gas stay, once they are out. Who stands among them already has nothing to lose.
bool LeadsIntoDanger(const Way& way, const Json& things) {
    constexpr float aStep = 0.6f; // metres
    return std::any_of(things.begin(), things.end(), [&](const Json& thing) {
        const Json& script = thing["components"][0];
        const std::string row = script.value("propEntityId", "");
        if (row != "201" && row != "202")
            return false;
        const Json& at = thing["position"];
        const glm::vec3 middle(at[0], at[1], at[2]);
        const float reach = script["damageRadius"].get<float>() + aStep;
        bool isReached = false;
        for (std::size_t i = 1; i < way.size(); ++i)
            isReached |= DistanceToLine(middle, way[i - 1], way[i]) < reach;
        return isReached && glm::distance(middle, way.front()) > reach;
    });
}

/// Somebody fires from right before it.
bool IsUnderFire(const Spot& refuge, const Level& level) {
    constexpr float near = 3; // metres
    const auto fires = [&](const Person& person, const std::vector<Step>& steps) {
        std::optional<Spot> here = person.steps.front().spot;
        return std::ranges::any_of(steps, [&](const Step& step) {
            if (step.spot)
                here = step.spot;
            const bool isFiring = !step.Attacks().empty() || (step.order && step.order->form == "blanks #");
            return here && !here->IsHidden() && isFiring && glm::distance(here->at, *refuge.from) < near;
        });
    };
    return std::ranges::any_of(level.people, [&](const Person& person) {
        const auto answersWithShots = [&](const Answer& answer) { return fires(person, answer.steps); };
        return fires(person, person.steps) || std::ranges::any_of(person.answers, answersWithShots);
    });
}

/// Those whom the player waits for come out of it.
bool HidesTarget(const Spot& refuge, const Level& level) {
    return std::ranges::any_of(level.people, [&](const Person& person) {
        return person.IsTarget() && !person.vehicle && person.Home().name == refuge.name;
    });
}

} // namespace

std::pair<Way, Way> Actor::WhileSeen(const Way& way, float speed, float behind) const {
    constexpr float step = 1, height = 1.3f; // metres
    constexpr float aMoment = 2, soon = 4;   // seconds
    const glm::vec3 eye = draft.level.View().eye;
    const float length = LengthOf(way);
    const auto at = [&](float metres) {
        std::size_t i = 1;
        for (; i + 1 < way.size() && metres > glm::distance(way[i - 1], way[i]); ++i)
            metres -= glm::distance(way[i - 1], way[i]);
        const float part = glm::distance(way[i - 1], way[i]);
        return std::pair(i, part > 0 ? glm::mix(way[i - 1], way[i], std::min(1.f, metres / part)) : way[i]);
    };
    float last = length;
    while (last > 0 && !draft.site.sight.IsFree(eye, at(last).second + glm::vec3(0, height, 0)))
        last -= step;
    const float parting = std::max(last, 0.f) + behind + aMoment * speed;
    if (way.size() < 2 || parting + soon * speed > length)
        return {way, {}};
    const auto [next, point] = at(parting);
    const auto corner = way.begin() + static_cast<std::ptrdiff_t>(next);
    Way seen(way.begin(), corner), rest(corner, way.end());
    seen.push_back(point);
    rest.insert(rest.begin(), point);
    return {seen, rest};
}

/// All his ways but those of this answer and of his answer to a fright, which comes last.
Actor::Trail Actor::TrailBut(const Answer* but) const {
    Trail trail;
    if (person.vehicle)
        return person.vehicle->road ? Trail{{home_, home_}} : trail;
    const auto follow = [&](const std::vector<Step>& steps, const Step* asking) {
        Spot here = asking && asking->spot ? draft.site.Settled(*asking->spot) : home_;
        const auto reach = [&](const Spot& spot) {
            const auto isKnown = [&](const auto& leg) {
                return std::minmax(leg.first.name, leg.second.name) == std::minmax(here.name, spot.name);
            };
            if (here.name != spot.name && std::ranges::none_of(trail, isKnown))
                trail.emplace_back(here, spot);
            here = spot;
        };
        for (const Step& step : steps)
            if (step.spot)
                reach(draft.site.Settled(*step.spot));
        if (steps.back().Ends())
            reach(home_);
    };
    follow(person.steps, nullptr);
    for (const Answer& answer : person.answers)
        if (&answer != but && answer.reason.form != "frightened")
            follow(answer.steps, person.AsksAt(answer));
    return trail;
}

bool Actor::MakesWay() const {
    return !person.IsEnemy() && (!answering_ || answering_->reason.form == "frightened");
}

/// A flight begins at its nearest waypoint. So its route is a row of ways that each end for good: two for
/// each leg of the trail, which part where it is as far by one end as by the other.
void Actor::WriteFromAnywhere(const Json& triggers, const Trail& trail, const std::string& gait,
                              const WayOn& wayOn, const std::function<void(Route&)>& arrive) {
    Route route(person.name, gait);
    const auto write = [&](Way way, const Way& onward) {
        if (way.empty())
            return;
        way.insert(way.end(), onward.begin(), onward.end());
        if (person.IsWanted())
            draft.aims.insert(draft.aims.end(), way.begin(), way.end());
        route.BeginAt(way.front(), gait);
        for (const std::string& trap : traps_)
            route.Throw(LinkOf("TrapPropLink", trap, false));
        GoOnto(route, way, gait, 1, trapAhead_);
        arrive(route);
        route.LeadOver("");
    };
    if (trail.empty())
        write({home_.at}, wayOn(home_).value());
    for (const auto& [begin, end] : trail) {
        const Spot from = OnFoot(begin), to = OnFoot(end);
        const Way stones =
            WithStones(draft.site.WayBetween(from, to, draft.level.spots).value_or(Way{from.at}));
        const Way back = wayOn(from).value_or(Way{from.at}), on = wayOn(to).value_or(Way{to.at});
        float left = (LengthOf(stones) + LengthOf(on) - LengthOf(back)) / 2;
        auto parting = stones.begin();
        while (left > 0 && ++parting != stones.end())
            left -= glm::distance(parting[-1], *parting);
        write(Way(std::reverse_iterator(parting), stones.rend()), back);
        write(Way(parting, stones.end()), on);
    }
    Json order = route.Order(triggers, "Once");
    if (MakesWay())
        order["duckAnimId"] = AnimationOf("cower", "", {});
    Add("Flee", "fleeActions", std::move(order));
}

/// Passers-by take any door before which nobody fires, by a way that is safe. A target would be gone too soon
/// that way: he takes an exit.
std::optional<Way> Actor::WayOut(const Spot& from) const {
    if (from.IsHidden())
        return Way{from.at};
    std::vector<const Spot*> refuges;
    for (const auto& [name, spot] : draft.level.spots.All())
        if (spot.IsHidden() &&
            (person.IsTarget() || !(IsUnderFire(spot, draft.level) || HidesTarget(spot, draft.level))))
            refuges.push_back(&spot);
    std::ranges::stable_sort(refuges, {}, [&](const Spot* spot) {
        return std::pair(person.IsTarget() && spot->kind == Spot::Kind::Door,
                         glm::distance(*spot->from, from.at));
    });
    for (const Spot* refuge : refuges)
        if (auto way = draft.FindWay(from, *refuge)) {
            if (person.IsTarget())
                return way;
            if (LeadsIntoDanger(*way, draft.things))
                continue;
            way->push_back(draft.CornerOf(person, *refuge));
            return way;
        }
    return std::nullopt;
}

bool Actor::StandsBelowSomething() const {
    constexpr float near = 1; // metres
    const auto isAbove = [](const Json& thing, glm::vec3 feet) {
        const Json& script = thing["components"][0];
        if (script["type"] != "SceneDropPropController")
            return false;
        const float x = thing["position"][0], z = thing["position"][2], asideX = script["dropOffsetX"],
                    asideZ = script["dropOffsetZ"];
        return std::hypot(x + asideX - feet.x, z + asideZ - feet.z) < near;
    };
    return std::ranges::any_of(person.steps, [&](const Step& step) {
        return step.spot && std::any_of(draft.things.begin(), draft.things.end(),
                                        [&](const Json& thing) { return isAbove(thing, step.spot->at); });
    });
}

/// Where a cover has fallen in, passers-by run around the hole, and around vehicles where they stop: many a
/// fright begins with one that burns there.
void Actor::WriteFlight() {
    constexpr float aWhile = 3; // seconds
    for (const Json& thing : draft.things)
        if (!person.IsTarget() && RowOf(thing["components"][0]) == ThingRow::Cover) {
            const Json& at = thing["position"];
            draft.holes.emplace_back(at[0], at[1], at[2]);
        }
    const std::size_t setUp = draft.parked.size();
    for (const Person& other : draft.level.people)
        if (!person.IsTarget() && other.vehicle && other.vehicle->road)
            for (const auto& [step, pose] : other.Places())
                if (!step->doing.empty() && step->seconds.value_or(aWhile) >= aWhile)
                    draft.parked.push_back({pose, other.vehicle->kind->size});
    WriteWaysOfFlight();
    draft.holes.clear();
    draft.parked.resize(setUp);
    LeaveBubbles();
}

/// Or a sleeper runs on under his. First of all that he shows, so a bubble for his fright stays.
void Actor::LeaveBubbles() {
    const auto thinks = [](const Step* step) { return FindPhrase(step->endings, "thinks *") != nullptr; };
    if (draft.level.Setting("known by *") || std::ranges::none_of(person.AllSteps(), thinks))
        return;
    const Json nothing{{"triggerEvents", Frights()}, {"effectElement", {{"type", "Emoji"}}}};
    Json& shown = scripts_["Effect"]["effectActions"];
    shown.insert(shown.begin(), nothing);
}

void Actor::WriteWaysOfFlight() {
    const std::string cower = AnimationOf("cower", "", {});
    Trail trail = TrailBut(nullptr);
    if (!WayOut(home_)) { // but perhaps from where he gets out
        std::erase_if(trail, [&](const auto& leg) {
            const bool isAboard = !leg.first.vehicle.empty() || !leg.second.vehicle.empty();
            return isAboard || (!WayOut(leg.first) && !WayOut(leg.second));
        });
        if (trail.empty()) {
            const std::string there = AnimationOf("cower", "", person.StaysPut() ? home_ : Spot{});
            Route route(person.name, there);
            route.Stay(there, Route::Forever);
            return Add("Move", "moveActions", route.Order(Frights(), "Once"));
        }
    }
    WriteFromAnywhere(
        Frights(), trail, AnimationOf(person.IsTarget() ? "run" : "panic", "", {}),
        [&](const Spot& from) { return WayOut(from); },
        [&](Route& route) {
            if (person.IsTarget())
                GetAway(route);
            route.Stay(cower, Route::Forever);
        });
    if (person.IsTarget() && StandsBelowSomething()) // he looks up first, or it would always miss him
        scripts_["Flee"]["fleeActions"].back().update(
            {{"originWaitTime", 1.3}, {"originAnimId", AnimationOf("look", "", {})}});
}

bool Actor::LeavesBy(const Answer& answer) const {
    const Step& last = answer.steps.back();
    return last.IsGone() ||
           (last.spot && draft.site.Settled(*last.spot).IsHidden() && last.doing.empty() && !last.Ends());
}

std::vector<std::string> Actor::WhatFellsHim() const {
    std::vector<std::string> names;
    if (person.Is("careless") || draft.level.IsAttacked(person.name))
        return names;
    for (const Json& thing : draft.things) {
        const Json& script = thing["components"][0];
        const std::string type = script["type"], name = thing["id"];
        if (type == "SceneRangePropController") // gas and current stay, and drums mostly stand among others
            return {};
        if (type == "SceneDropPropController" || type == "SceneTrapPropController" ||
            std::ranges::any_of(person.answers, [&](const Answer& answer) {
                return answer.reason.form == "startled by * #" && answer.reason.Text() == name;
            }))
            names.push_back(name);
    }
    return names;
}

/// As long as they can be walked, up to a step before what has fallen.
Actor::Trail Actor::TrailWithoutTraps() const {
    Trail trail = TrailBut(nullptr);
    const auto shorten = [&](Spot& end, glm::vec3 other) {
        const float length = glm::distance(end.at, other);
        if (!TrapAt(Step(), end).empty() && length > 0)
            end = {"before " + end.name, glm::mix(end.at, other, std::min(1.f, BeforeTrap / length))};
    };
    std::erase_if(trail, [&](auto& leg) {
        if (!WayOut(leg.first) || !WayOut(leg.second))
            return true;
        shorten(leg.first, leg.second.at), shorten(leg.second, leg.first.at);
        return false;
    });
    return trail;
}

/// Whoever may be elsewhere when too little is left by which he could have an accident, or whom a hole keeps
/// from the others. He looks, and then no call holds him back. Who has lines for that needs none.
void Actor::WriteLeaving() {
    const std::vector<std::string> things = WhatFellsHim();
    const auto isStartled = [](const Answer& answer) { return answer.reason.form == "startled by * #"; };
    if (things.empty() || !WayOut(home_) ||
        (person.StaysPut() && std::ranges::all_of(person.answers, isStartled)) ||
        std::ranges::any_of(person.answers, [&](const Answer& answer) { return LeavesBy(answer); }))
        return;
    const std::string group = "all that fells " + person.name;
    Json props = Json::array();
    for (const std::string& thing : things)
        props.push_back("@" + thing);
    draft.things.push_back(
        {{"id", group},
         {"name", group},
         {"components",
          Json::array({{{"type", "PropGroup"}, {"props", props}, {"victim", "@" + person.name}}})}});
    const Json triggers = Json::array({EventOf("TargetDead", group), CallOf(person.name, "gives up")});
    const std::size_t others = draft.standing.size();
    for (const std::string& thing : things) // he goes around the hole
        if (const Spot* spot = draft.level.spots.Find(thing))
            draft.standing.push_back(spot->at);
    isForGood_ = true;
    WriteFromAnywhere(
        triggers, TrailWithoutTraps(), AnimationOf("run", "", {}),
        [&](const Spot& from) { return WayOut(from); },
        [&](Route& route) {
            GetAway(route);
            route.Stay(AnimationOf("", "", {}), Route::Forever);
        });
    isForGood_ = false;
    draft.standing.resize(others);
    scripts_["Flee"]["fleeActions"].back().update(
        {{"originWaitTime", 2}, {"originAnimId", AnimationOf("look", "", {})}});
    Shows("surprise", triggers, 2);
}

} // namespace levels
