// Answers, what they wait for, and how a level is won.
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

constexpr Word<Leg> answerEndings[]{
    {"arrives", [](Leg& leg, const Phrase&) { leg.arrives = true; }},
};

} // namespace

constinit const Topic AnswerWords{.endings = answerEndings};

} // namespace levels
