// Answers, what they wait for, and how a level is won.
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

/// Until all of them have fallen; the group tells it.
void AwaitAll(Cue& cue, const std::string& group, const std::vector<std::string>& people) {
    Draft& draft = cue.actor.draft;
    // The group is made once and found by its name afterwards, so answers that wait for the same
    // group share it: a later one brings only its trigger, and its list of people is not read.
    if (!draft.ThingCalled(group)) {
        Json list = Json::array();
        for (const std::string& person : people)
            list.push_back("@" + person);
        const Json element{{"npcList", list}};
        draft.things.push_back(
            {{"id", group},
             {"name", group},
             {"components",
              Json::array({{{"type", "NpcGroup"}, {"groupElementList", Json::array({element})}}})}});
    }
    // One event for the group as a whole, however many people are in it. The parameters go to the
    // trigger just added, so these two lines belong together.
    cue.triggers.push_back(EventOf("TargetDead", group));
    cue.triggers.back()["parameters"] = Json::array({"0"});
}

constexpr Word<Draft> answerSettings[]{
    {"once"}, // for the judge, like the next
    {"beat"},
    {"rockets"},
};

constexpr Word<Leg> answerOrders[]{
    {"go on"}, // only as an answer
};

constexpr Word<Leg> answerEndings[]{
    {"arrives", [](Leg& leg, const Phrase&) { leg.arrives = true; }},
    {"asks *",
     [](Leg& leg, const Phrase& said) {
         const Json* thing = leg.actor.draft.ThingCalled(said.Text());
         // A name that nothing bears counts as Other, so a missing thing and one of the wrong kind
         // meet the same refusal.
         const ThingRow row = thing ? RowOf(*thing) : ThingRow::Other;
         if (row != ThingRow::Ladder && row != ThingRow::Board && row != ThingRow::Barrier)
             said.line.Refuse("nobody can see whether '" + said.Text() +
                              "' is down: this level needs a barrier, a board or a ladder of that name");
         // Two links to the same thing, first with true, then with false, both given on arrival.
         for (const bool on : {true, false})
             leg.atArrival.push_back(LinkOf("TriggerPropLink", said.Text(), on));
     }},
};

constexpr Word<Cue> answerReasons[]{
    {"* is down",
     [](Cue& cue, const Phrase& said) { cue.triggers.push_back(EventOf("PropTriggered", said.Text())); }},
    {"any * falls",
     [](Cue& cue, const Phrase& said) {
         // One event for each name: three people called so make three triggers, where 'all * fall'
         // makes a single one for their group.
         for (const std::string& name : cue.actor.draft.AllCalled(said.Text(), said.line))
             cue.triggers.push_back(EventOf("TargetDead", name));
     }},
    {"all * fall",
     [](Cue& cue, const Phrase& said) {
         AwaitAll(cue, "all " + said.Text(), cue.actor.draft.AllCalled(said.Text(), said.line));
     }},
    {"all have fallen",
     [](Cue& cue, const Phrase&) {
         // Taken from everybody in the level, himself included if he is an enemy.
         std::vector<std::string> enemies;
         for (const Person& person : cue.actor.draft.level.people)
             if (person.IsEnemy())
                 enemies.push_back(person.name);
         AwaitAll(cue, "all enemies", enemies);
     }},
    {"* is frightened",
     [](Cue& cue, const Phrase& said) {
         cue.actor.draft.Need(said.Text(), said.line);
         cue.triggers.push_back(EventOf("Panicked", said.Text()));
     }},
    {"startled by * #",
     [](Cue& cue, const Phrase& said) {
         Json* thing = cue.actor.draft.ThingCalled(said.Text());
         if (!thing || !thing->contains("panicLevel"))
             said.line.Refuse("'" + said.Text() +
                              "' startles nobody: it has to fall, to burst or to make a noise");
         // Level and radius are written into the thing itself, so it has one radius for all who
         // are startled by it, and the cue applied last sets it. The number has index 1 because
         // the star comes before it.
         thing->update({{"panicLevel", "Level_3"}, {"panicRadius", said.Number(1)}});
         // What is awaited is his own fright, not an event of the thing. He gets the same level as
         // the thing, and his answer takes the place of flight.
         cue.actor.npc.update({{"affectedPanicLevel", "Level_3"}, {"ifSearchCorpse", false}});
         cue.actor.flees = false;
         cue.triggers.push_back(EventOf("Panicked", cue.actor.person.name));
     }},
};

} // namespace

constinit const Topic AnswerWords{
    .settings = answerSettings, .orders = answerOrders, .endings = answerEndings, .reasons = answerReasons};

} // namespace levels
