#pragma once

#include "levels/text/Word.h"

/// The lists of the language. A new word is one more entry in the lists of its topic, with what it writes;
/// what the judge asks of it is an entry of that topic's file in `judge/laws/`.
namespace levels {

struct Actor;
struct Cue;
struct Draft;
struct Leg;
struct Thing;

/// Each topic has a file of its own in `writing/words/`. Of the words that fit, the most exact one counts,
/// wherever it stands.
struct Topic {
    Words<Draft> settings{}; ///< a line of its own: `limit 80`
    Words<Actor> roles{};    ///< before a name: `target`
    Words<Actor> traits{};   ///< behind a figure: `slow`
    Words<Leg> orders{};     ///< a whole line of a timetable: `again`
    Words<Leg> endings{};    ///< behind a line of a timetable: `call end`
    Words<Leg> feats{};      ///< behind a spot, in place of an animation: `ladder: climb`
    Words<Cue> reasons{};    ///< behind `when`: `Fenn falls`
    Words<Thing> things{};   ///< what a place has that can be shot: `pot`
};
extern const Topic CommonWords, AnswerWords, NerveWords, AccidentWords, MachineWords, VehicleWords,
    GuardWords, BossWords, PhotoWords;

// Of all topics.
Words<Draft> Settings();
Words<Actor> Roles();
Words<Actor> Traits();
Words<Leg> Orders();
Words<Leg> Endings();
Words<Leg> Feats();
Words<Cue> Reasons();
Words<Thing> ThingKinds();

} // namespace levels
