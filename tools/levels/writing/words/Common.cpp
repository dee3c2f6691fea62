/*
 * Turns the general phrases of a level into JSON for the draft and its people, and into conditions
 * for losing or winning. Each table pairs the form of a phrase with a function, which gets what is
 * being built (a Draft, an Actor, a Leg or a Cue) and the phrase as said; some forms have no
 * function and change nothing here. Endings and reasons meet through calls: 'call *' sends out a
 * word under the person's name, and the reason '*' waits for that word from everybody who calls
 * it. What cannot be fulfilled is refused on its own line.
 */
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

/// The people whose fall he answers in his own way.
Json AnsweredFalls(const Actor& actor) {
    Json answered = Json::array();
    for (const auto& [reason, steps] : actor.person.answers) {
        // Only a single person's fall counts here, and no vehicle's. 'any * falls' is handled
        // below; falls awaited with 'all * fall' are not listed.
        const Person* one = reason.form == "* falls" ? actor.draft.level.Find(reason.Text()) : nullptr;
        if (one && !one->vehicle)
            answered.push_back("@" + one->name);
        if (reason.form == "any * falls")
            for (const std::string& name : actor.draft.AllCalled(reason.Text(), reason.line))
                answered.push_back("@" + name);
    }
    return answered;
}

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
         // Things that can be held are looked up first, and only other words go on to DoingOf,
         // with the line for its complaint. Its result is not needed.
         if (!draft.level.IsKnownFromAfar() && !draft.stock.vocabulary.held.contains(said.Text()))
             draft.stock.vocabulary.DoingOf(said.Text(), said.line);
     }},
    {"alike *",
     [](Draft& draft, const Phrase& said) {
         // The text must occur exactly, capitals included: 'red hat' is not found in 'Red hat'.
         // One of the two places is enough.
         if (draft.level.title.text.find(said.Text()) == std::string::npos &&
             draft.level.briefing.text.find(said.Text()) == std::string::npos)
             said.line.Refuse("neither title nor briefing says '" + said.Text() + "'");
     }},
    {"limit #",
     [](Draft& draft, const Phrase& said) {
         // The number only sets the clock; LostBy makes its end a way to lose.
         draft.controller["missionTime"] = said.Number();
         draft.LostBy("MissionTimeout");
     }},
    {"quiet", [](Draft& draft, const Phrase&) { draft.player["shotPanicRadius"] = 0; }},
    {"has *",
     [](Draft& draft, const Phrase& said) {
         // One phrase may name several things: 'has' with two names and a comma between them adds
         // two.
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
         if (!actor.draft.level.Setting("known by *")) // it would point him out among the others
             actor.Shows("surprise", {EventOf("Panicked")}, 3);
     }},
    {"keep", [](Actor& actor, const Phrase&) { actor.draft.LostBy("TargetDied", actor.person.name); }},
};

constexpr Word<Actor> traitWords[]{
    {"slow", [](Actor& actor, const Phrase&) { actor.Runs(2, 0.5); }},
    {"quick", [](Actor& actor, const Phrase&) { actor.Runs(4.5, 2); }},
    {"at a walk", [](Actor& actor, const Phrase&) { actor.Runs(1.5, 0.3); }},
    {"steady",
     [](Actor& actor, const Phrase&) {
         // His own panic is switched off, and Startled stands in for it. It is given the falls
         // that he answers himself, so that it can tell them from the others.
         actor.npc["affectedPanicLevel"] = "None";
         actor.flees = false;
         if (!actor.person.vehicle) {
             actor.Set({{"type", "Startled"}, {"answered", AnsweredFalls(actor)}});
             // The emoji waits for his call 'is startled' instead of Panicked, and stays for 2
             // seconds.
             actor.Shows("question", {CallOf(actor.person.name, "is startled")}, 2);
         }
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
    {"thinks *",
     [](Leg& leg, const Phrase& said) {
         // The same call is sent on arrival and awaited by the emoji, so both must use this one
         // value. The emoji stays as long as the step lasts, or 20 seconds if the step has no
         // length.
         const Json call = CallOf(leg.actor.person.name, "thinks " + said.Text());
         leg.atArrival.push_back(call);
         if (!leg.actor.Shows(said.Text(), {call}, leg.step.seconds.value_or(20)))
             said.line.Refuse("there is no emoji '" + said.Text() + "'");
     }},
};

constexpr Word<Cue> reasonWords[]{
    {"frightened",
     [](Cue& cue, const Phrase&) {
         // Frights() gives the whole list, so it is assigned and not appended. Having an answer to
         // his fright, he does not flee as well.
         cue.triggers = cue.actor.Frights();
         cue.actor.flees = false;
         if (cue.actor.person.Rides())
             cue.actor.npc["panicInVehicle"] = true;
     }},
    {"* falls",
     [](Cue& cue, const Phrase& said) {
         cue.actor.draft.Need(said.Text(), said.line);
         cue.triggers.push_back(EventOf("TargetDead", said.Text()));
     }},
    {"*",
     [](Cue& cue, const Phrase& said) {
         // Everybody who calls the word adds a trigger: two callers make two. If there is none,
         // the answer could never begin, so the line is refused.
         for (const Person& caller : cue.actor.draft.level.people)
             if (caller.Calls(said.Text()))
                 cue.triggers.push_back(CallOf(caller.name, said.Text()));
         if (cue.triggers.empty())
             said.line.Refuse("nobody calls '" + said.Text() + "'");
     }},
};

} // namespace

constinit const Topic CommonWords{.settings = settingWords,
                                  .roles = roleWords,
                                  .traits = traitWords,
                                  .orders = orderWords,
                                  .endings = endingWords,
                                  .reasons = reasonWords};

} // namespace levels
