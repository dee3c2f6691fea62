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

} // namespace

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
        route.Go(way, gait);
        arrive(route);
    };
    if (trail.empty())
        write({home_.at}, wayOn(home_).value());
    for (const auto& [from, to] : trail) {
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
    Add("Flee", "fleeActions", route.Order(triggers, "Once"));
}

/// Passers-by take any door. A target would be gone too soon that way: he takes an exit.
std::optional<Way> Actor::WayOut(const Spot& from) const {
    if (from.IsHidden())
        return Way{from.at};
    std::vector<const Spot*> refuges;
    for (const auto& [name, spot] : draft.level.spots.All())
        if (spot.IsHidden())
            refuges.push_back(&spot);
    std::ranges::stable_sort(refuges, {}, [&](const Spot* spot) {
        return std::pair(person.IsTarget() && spot->kind == Spot::Kind::Door,
                         glm::distance(*spot->from, from.at));
    });
    for (const Spot* refuge : refuges)
        if (auto way = draft.FindWay(from, *refuge)) {
            if (!person.IsTarget())
                way->push_back(draft.CornerOf(person, *refuge));
            return way;
        }
    return std::nullopt;
}

void Actor::WriteFlight() {
    const std::string cower = AnimationOf("cower", "", {});
    if (!WayOut(home_)) {
        Route route(person.name, cower);
        route.Stay(cower, Route::Forever);
        return Add("Move", "moveActions", route.Order(Frights(), "Once"));
    }
    WriteFromAnywhere(
        Frights(), TrailBut(nullptr), AnimationOf(person.IsTarget() ? "run" : "panic", "", {}),
        [&](const Spot& from) { return WayOut(from); },
        [&](Route& route) {
            if (person.IsTarget())
                GetAway(route);
            route.Stay(cower, Route::Forever);
        });
}

} // namespace levels
