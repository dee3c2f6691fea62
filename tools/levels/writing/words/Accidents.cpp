// What a place has that can be shot, what it does to people, and what they do with it.
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

/// Things frighten people unless somebody has an answer to their fall.
void Frighten(Thing& thing) {
    const std::string& name = thing.entry.name.empty() ? thing.entry.kind : thing.entry.name;
    for (const Person& person : thing.draft.level.people)
        for (const Answer& answer : person.answers)
            if (answer.reason.form == "* falls" && answer.reason.Text() == name) {
                thing.component.update({{"panicLevel", "None"}, {"panicRadius", 0}});
                return;
            }
    thing.component.update({{"panicLevel", "Level_2"}, {"panicRadius", 5}});
}

/// What is drawn above it, from its middle up, and stays there when it has fallen.
void HangOn(Thing& thing, const std::string& name, float rope) {
    constexpr float ownRopes = 1, width = 0.5f;
    const Json box{{"type", "BoxCollider"}, {"size", {width, Rounded(rope - ownRopes), width}}},
        hit{{"type", "ScenePropCollider"}, {"propCtrl", "@" + name}};
    const glm::vec3 middle = thing.entry.Point() + glm::vec3(0, (rope + ownRopes) / 2, 0);
    thing.draft.things.push_back({{"id", name + " rope"},
                                  {"name", name + " rope"},
                                  {"tag", "Tag_Prop"},
                                  {"layer", "Layer_Prop"},
                                  {"position", ToJson(middle)},
                                  {"components", Json::array({box, hit})}});
}

/// Off the head that it strikes, towards the player: there is no wall, or he would not see it.
Json ReboundOf(const Thing& thing) {
    constexpr float up = 0.45f;
    const glm::vec3 way = Flat(thing.draft.level.View().eye - thing.entry.Point());
    return ToJson(glm::normalize(way) + glm::vec3(0, up, 0));
}

template <int Id> void Fall(Thing& thing, const Phrase&) {
    thing.entry.Allow({"falls", "facing", "at", "hangs"});
    if (thing.entry.Has("hangs"))
        HangOn(thing, thing.entry.name, thing.entry.Number("hangs", 0));
    const std::vector<float>& falls = thing.entry.Numbers("falls", 2);
    thing.component = {{"type", "SceneDropPropController"},
                       {"propEntityId", std::to_string(Id)},
                       {"dropOffsetX", Rounded(falls.front())},
                       {"dropOffsetZ", Rounded(falls.back())},
                       {"dropHeight", Rounded(falls.size() == 3 ? falls[1] : thing.entry.height)},
                       {"reboundForce", 2.7},
                       {"reboundDir", ReboundOf(thing)}};
    Frighten(thing);
}

template <int Id> void Burst(Thing& thing, const Phrase&) {
    thing.entry.Allow({"reach", "facing", "at"});
    thing.component = {{"type", "SceneRangePropController"},
                       {"propEntityId", std::to_string(Id)},
                       {"damageRadius", Rounded(thing.entry.Number("reach", 3))}};
    Frighten(thing);
}

/// `throws x z` is the way that it and whoever stands on it take. Down a hole it is always the same.
template <ThingRow Row> void Trap(Thing& thing, const Phrase&) {
    if (Row == ThingRow::Cover)
        thing.entry.Allow({"facing", "at"});
    else
        thing.entry.Allow({"throws", "facing", "at", "to"});
    const glm::vec3 way = thing.entry.Has("throws") ? thing.entry.Point("throws") : glm::vec3(0);
    const glm::vec3 push = way == glm::vec3(0) ? way : glm::normalize(Flat(way));
    thing.component = {{"type", "SceneTrapPropController"},
                       {"propEntityId", std::to_string(static_cast<int>(Row))},
                       {"forceProp", ToJson(push * 110.f)},
                       {"forceNpc", ToJson(push + glm::vec3(0, 0.4f, 0))}};
}

/// From its lower end up to where it is tied. Whoever hangs on it does so for good.
void HangDown(Thing& thing, const Phrase&) {
    thing.entry.Allow({"from", "facing", "pair"});
    const glm::vec3 up = thing.entry.Point("from") - thing.entry.Point();
    const float across = glm::length(Flat(up)),
                yaw = thing.entry.Has("facing") ? thing.entry.Number("facing", 0) : YawOf(up);
    thing.placed = {{"angles", ToJson({glm::degrees(std::atan2(across, up.y)), yaw, 0})},
                    {"scale", ToJson({1, glm::length(up), 1})}};
    thing.component = {{"type", "SceneTrapPropController"},
                       {"propEntityId", "304"},
                       {"modelIndex", thing.entry.Has("pair") ? 1 : 0},
                       {"forceNpc", ToJson(glm::vec3(0, 0.2f, 0) - Ahead(yaw))},
                       {"trapRelateList", Json::array()}};
    for (const Person& person : thing.draft.level.people)
        if (std::ranges::any_of(person.AllSteps(), [&](const Step* step) {
                const Phrase* on = FindPhrase(step->endings, "on *");
                return on && on->Text() == thing.entry.name;
            }))
            thing.component["trapRelateList"].push_back("@" + person.name);
}

template <int Id> void Trigger(Thing& thing, const Phrase&) {
    thing.entry.Allow({"facing", "at"});
    thing.component = {{"type", Id == 600 ? "SceneSwitchPropController" : "SceneTriggerPropController"},
                       {"propEntityId", std::to_string(Id)}};
    if (Id == 400 || Id == 403 || Id == 600)
        Frighten(thing);
}

/// The other model of a row.
template <void (*Write)(Thing&, const Phrase&)> void Other(Thing& thing, const Phrase& said) {
    Write(thing, said);
    thing.component["modelIndex"] = 1;
}

/// On the ground, where people walk around it.
template <void (*Write)(Thing&, const Phrase&)> void Standing(Thing& thing, const Phrase& said) {
    constexpr glm::vec3 size{0.8f, 1, 0.8f};
    Write(thing, said);
    thing.draft.parked.push_back({{thing.entry.Point()}, size});
}

constexpr Word<Thing> thingWords[]{
    {"pot", Fall<100>},
    {"sign", Fall<101>},
    {"cooler", Fall<102>},
    {"drum", Standing<Burst<200>>},
    {"fusebox", Standing<Burst<201>>},
    {"gas", Standing<Burst<202>>},
    {"ladder", Trap<ThingRow::Ladder>},
    {"manhole", Trap<ThingRow::Cover>},
    {"railing", Trap<ThingRow::Railing>},
    {"board", Trap<ThingRow::Board>},
    {"bottle", Trigger<400>},
    {"bin", Standing<Trigger<401>>},
    {"barrier", Trigger<402>},
    {"hydrant", Standing<Trigger<403>>},
    {"lamp", Trigger<404>},
    {"net", Trigger<405>},
    {"radio", Standing<Trigger<600>>},
    {"neon", Other<Fall<101>>},
    {"rope", HangDown},
    {"bridge", Other<Trap<ThingRow::Board>>},
    {"floodlight", Other<Trigger<404>>},
};

/// The thing at which he stands, and its other end.
std::pair<std::string, Spot> ThingAt(const Leg& leg, const Phrase& said, ThingRow row) {
    std::string name = leg.where.name;
    const bool isEnd = name.ends_with(" end");
    if (isEnd)
        name.resize(name.size() - 4);
    const Json* thing = leg.actor.draft.ThingCalled(name);
    const Spot* other = leg.actor.draft.level.spots.Find(isEnd ? name : name + " end");
    if (!thing || RowOf(*thing) != row || (!other && row != ThingRow::Barrier))
        said.line.Refuse("nobody can " + std::string(said.form) + " at " + leg.where.name);
    return {name, other ? *other : leg.where};
}

glm::vec3 Beyond(const Leg& leg, const Phrase& said) {
    if (!leg.where.beyond)
        said.line.Refuse(leg.where.name + " has no 'beyond', where a leap or a fall would end");
    return *leg.where.beyond;
}

/// The part of the way over a board on which he falls with it: beside it he stands on firm ground.
std::pair<glm::vec3, glm::vec3> OnPlanks(const Entry& board, glm::vec3 from, glm::vec3 to) {
    constexpr float half = 1.3f; // metres from its middle: up to a foot's length from its ends
    const float length = glm::distance(from, to);
    const glm::vec3 way = (to - from) / length;
    const float middle = glm::dot(board.Point() - from, way);
    return {from + way * std::clamp(middle - half, 0.f, length),
            from + way * std::clamp(middle + half, 0.f, length)};
}

constexpr Word<Leg> feats[]{
    {"pass",
     [](Leg& leg, const Phrase& said) {
         leg.route.Throw(LinkOf("TriggerPropLink", ThingAt(leg, said, ThingRow::Barrier).first, true));
         leg.route.Stay(leg.actor.AnimationOf("", leg.step.held, leg.where), Route::Forever);
     }},
    {"cross",
     [](Leg& leg, const Phrase& said) {
         const auto [board, end] = ThingAt(leg, said, ThingRow::Board);
         const auto [begins, ends] =
             OnPlanks(leg.actor.draft.level.place->things.at(board), leg.where.at, end.at);
         const std::string gait = leg.actor.AnimationOf(leg.step.gait, leg.step.held, {});
         leg.route.LeadOver(board);
         leg.route.Go({leg.where.at, begins}, gait);
         leg.route.Throw(LinkOf("TrapPropLink", board, true));
         leg.route.Go({begins, ends}, gait);
         leg.route.LeadOver("");
         leg.route.Throw(LinkOf("TrapPropLink", board, false));
         leg.route.Go({ends, end.at}, gait);
         leg.actor.draft.aims.push_back(end.at);
         leg.where = end;
     }},
    {"climb",
     [](Leg& leg, const Phrase& said) {
         constexpr float shortOf = 0.45f; // he stops half a metre before the end
         const auto [ladder, end] = ThingAt(leg, said, ThingRow::Ladder);
         const Entry& upright = leg.actor.draft.level.place->things.at(ladder);
         const glm::vec3 foot = upright.Point();
         leg.route.LeadOver(ladder);
         leg.route.Turn(upright.Number("facing", 0));
         Json order = HandOverTo(leg, "climbs");
         leg.route.LeadOver("");
         const float beyond = end.at.y > leg.where.at.y ? shortOf : -shortOf;
         order["prop"] = "@" + ladder;
         order["waypoints"] =
             Json::array({{{"point", ToJson({foot.x, end.at.y + beyond, foot.z})}, {"moveAnimId", "701"}}});
         leg.actor.Add("Climb", "climbActions", order);
         leg.actor.npc["affectedPanicLevel"] = "None"; // or he would fall with the ladder wherever he is
         leg.actor.flees = false;
         leg.actor.draft.aims.push_back(end.at);
         leg.where = end;
     }},
    {"jump",
     [](Leg& leg, const Phrase& said) {
         const glm::vec3 from = leg.where.at, end = Beyond(leg, said);
         Json order = HandOverTo(leg, "jumps");
         order.update({{"jumpAnimId", "1001"},
                       {"jumpTime", 0.8},
                       {"middlePoint", ToJson((from + end) / 2.f + glm::vec3(0, 2.2f, 0))},
                       {"endPoint", ToJson(end)},
                       {"endAnimId", "1003"},
                       {"endWaitTime", 0.5}});
         leg.actor.Add("Jump", "jumpActions", order);
         leg.actor.draft.aims.push_back(end);
         leg.where = {leg.where.name + " beyond", end};
     }},
    {"fall",
     [](Leg& leg, const Phrase& said) {
         const glm::vec3 end = Beyond(leg, said);
         Json script = HandOverTo(leg, "falls");
         script.erase("completeEvents");
         script.update({{"type", "Drop"},
                        {"dropAnimId", "901"},
                        {"dropTime", Rounded(std::sqrt(std::max(leg.where.at.y - end.y, 1.f) / 4.9f))},
                        {"endPoint", ToJson(end)},
                        {"endAnimId", "502"}});
         leg.actor.Set(script);
     }},
};

constexpr Word<Leg> accidentEndings[]{
    {"on *",
     [](Leg& leg, const Phrase& said) {
         const Json* thing = leg.actor.draft.ThingCalled(said.Text());
         if (!thing || (*thing)["type"] != "SceneTrapPropController")
             said.line.Refuse("nobody falls with '" + said.Text() + "', or this level does not have it");
     }},
};

} // namespace

constinit const Topic AccidentWords{.endings = accidentEndings, .feats = feats, .things = thingWords};

} // namespace levels
