#pragma once

#include "levels/text/Word.h"

/// The lists of the language. A new word is one more entry in one of them, with what it writes; what the
/// judge asks of it is an entry of `judge/Rules.cpp`.
namespace levels {

struct Actor;
struct Cue;
struct Draft;
struct Leg;
struct Thing;

Words<Draft> Settings();   ///< a line of its own: `limit 80`
Words<Actor> Roles();      ///< before a name: `target`
Words<Actor> Traits();     ///< behind a figure: `slow`
Words<Leg> Orders();       ///< a whole line of a timetable: `again`
Words<Leg> Endings();      ///< behind a line of a timetable: `call end`
Words<Cue> Reasons();      ///< behind `when`: `Fenn falls`
Words<Thing> ThingKinds(); ///< what a place has that can be shot: `pot`

} // namespace levels
