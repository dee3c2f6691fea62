#include "levels/writing/Words.h"

#include "levels/writing/Actor.h"

namespace levels {

namespace {

constexpr Word<Draft> settingWords[]{
    {"tip *"},
    {"wanted #"},
    {"called *"},
    {"job *"},
    {"looks *"},
    {"crowd #"},
    {"crowd # draw #"},
    {"known by *",
     [](Draft& draft, const Phrase& said) {
         if (!draft.stock.vocabulary.held.contains(said.Text()))
             draft.stock.vocabulary.DoingOf(said.Text(), said.line);
     }},
    {"limit #",
     [](Draft& draft, const Phrase& said) {
         draft.controller["missionTime"] = said.Number();
         draft.LostBy("MissionTimeout");
     }},
    {"film #"},
    {"pictures #"},
    {"picture *",
     [](Draft& draft, const Phrase& said) {
         const glm::vec3 at = draft.level.SpotCalled(said.Text(), said.line).at;
         const int id = draft.AddSubject(said.Text(), at, said.line);
         const Json action{
             {"triggerEvents", Json::array({EventOf("LevelStart")})}, {"type", "ON"}, {"photoId", id}};
         draft.aims.push_back(at);
         draft.things.push_back(
             {{"id", said.Text()},
              {"name", said.Text()},
              {"position", ToJson(at)},
              {"components", Json::array({{{"type", "Photo"}, {"photoActions", Json::array({action})}}})}});
     }},
    {"quiet", [](Draft& draft, const Phrase&) { draft.player["shotPanicRadius"] = 0; }},
    {"has *",
     [](Draft& draft, const Phrase& said) {
         for (const std::string& name : Split(said.Text(), ','))
             draft.AddThing(name, said.line);
     }},
};

constexpr Word<Actor> roleWords[]{
    {"target",
     [](Actor& actor, const Phrase& said) {
         if (actor.draft.level.hasCamera)
             said.line.Refuse(
                 "nobody falls in a level with the camera: who is wanted has a line `.., picture`");
         actor.draft.WonBy("KillTargets", actor.person.name);
         actor.Shows("surprise", {EventOf("Panicked")}, 3);
     }},
    {"keep", [](Actor& actor, const Phrase&) { actor.draft.LostBy("TargetDied", actor.person.name); }},
};

constexpr Word<Actor> traitWords[]{
    {"slow", [](Actor& actor, const Phrase&) { actor.npc["runSpeed"] = 2; }},
    {"quick", [](Actor& actor, const Phrase&) { actor.npc["runSpeed"] = 4.5; }},
    {"steady",
     [](Actor& actor, const Phrase&) {
         actor.npc["affectedPanicLevel"] = "None";
         actor.flees = false;
     }},
    {"by accident",
     [](Actor& actor, const Phrase&) { actor.draft.LostBy("TargetKilledNotByAccident", actor.person.name); }},
};

constexpr Word<Leg> orderWords[]{
    {"again"}, // does nothing and ends, so the first line follows
};

constexpr Word<Leg> endingWords[]{
    {"call *",
     [](Leg& leg, const Phrase& said) { leg.atEnd.push_back(CallOf(leg.actor.person.name, said.Text())); }},
    {"gone", [](Leg& leg, const Phrase&) { leg.isGone = true; }},
    {"facing *"},
    {"picture", [](Leg& leg, const Phrase&) { leg.actor.PoseDuring(leg.step, leg.where, leg.atArrival); }},
    {"thinks *",
     [](Leg& leg, const Phrase& said) {
         const Json call = CallOf(leg.actor.person.name, "thinks " + said.Text());
         leg.atArrival.push_back(call);
         if (!leg.actor.Shows(said.Text(), {call}, leg.step.seconds.value_or(20)))
             said.line.Refuse("there is no emoji '" + said.Text() + "'");
     }},
};

constexpr Word<Cue> reasonWords[]{
    {"frightened",
     [](Cue& cue, const Phrase&) {
         cue.triggers = cue.actor.Frights();
         cue.actor.flees = false;
     }},
    {"* falls",
     [](Cue& cue, const Phrase& said) {
         cue.actor.draft.Need(said.Text(), said.line);
         cue.triggers.push_back(EventOf("TargetDead", said.Text()));
     }},
    {"* is photographed",
     [](Cue& cue, const Phrase& said) {
         cue.actor.draft.Need(said.Text(), said.line);
         cue.triggers.push_back(EventOf("PhotoSuccess", said.Text()));
     }},
    {"*",
     [](Cue& cue, const Phrase& said) {
         for (const Person& caller : cue.actor.draft.level.people)
             if (caller.Calls(said.Text()))
                 cue.triggers.push_back(CallOf(caller.name, said.Text()));
         if (cue.triggers.empty())
             said.line.Refuse("nobody calls '" + said.Text() + "'");
     }},
};

constexpr Word<Thing> thingWords[]{
    {"pot",
     [](Thing& thing, const Phrase&) {
         thing.entry.Allow({"falls"});
         const std::vector<float>& falls = thing.entry.Numbers("falls", 2);
         thing.component = {{"type", "SceneDropPropController"},
                            {"propEntityId", "100"},
                            {"dropOffsetX", Rounded(falls.front())},
                            {"dropOffsetZ", Rounded(falls.back())},
                            {"dropHeight", Rounded(falls.size() == 3 ? falls[1] : thing.entry.height)},
                            {"panicLevel", "Level_2"},
                            {"panicRadius", 5}};
     }},
};

} // namespace

Words<Draft> Settings() { return settingWords; }
Words<Actor> Roles() { return roleWords; }
Words<Actor> Traits() { return traitWords; }
Words<Leg> Orders() { return orderWords; }
Words<Leg> Endings() { return endingWords; }
Words<Cue> Reasons() { return reasonWords; }
Words<Thing> ThingKinds() { return thingWords; }

} // namespace levels
