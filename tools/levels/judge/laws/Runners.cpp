// Who is a moment late at somebody who runs, or early, misses him. It mustn't be the end of everybody else.
#include "levels/judge/Laws.h"

namespace levels {

namespace {

constexpr RuleOfPlay runnerRules[]{
    [](const Play& play) -> std::string { return play.hurried; },
};

} // namespace

constinit const Law RunnerLaw{.ofPlay = runnerRules};

} // namespace levels
