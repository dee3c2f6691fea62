// Who has lost is told what he did: else he mends something else next time.
#include "levels/judge/Losses.h"

#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// An enemy may only be wounded, and the bullet goes on all the same.
std::string WhatIsSaidOfWhoStandsBehind(const Case& played) {
    const auto isHit = [](const Person& person) {
        return !person.vehicle && !person.Is("by accident") && !person.Is("proof") && !person.Rides();
    };
    if (played.level.hasCamera)
        return "";
    for (const bool isTarget : {true, false}) {
        const auto enemy = std::ranges::find_if(played.level.people, [&](const Person& person) {
            return person.IsTarget() == isTarget && person.IsEnemy() && isHit(person);
        });
        if (enemy != played.level.people.end())
            if (const std::string untruth = Losses::UntruthBehind(played, *enemy, isTarget); !untruth.empty())
                return "a loss says " + untruth;
    }
    return "";
}

constexpr RuleOfCase lossRulesOfCase[]{WhatIsSaidOfWhoStandsBehind};

constexpr RuleOfPlay lossRulesOfPlay[]{
    [](const Play& play) -> std::string {
        return play.untrue.empty() ? ""
                                   : "a loss says " + Join({play.untrue.begin(), play.untrue.end()}, "; ");
    },
};

} // namespace

constinit const Law LossLaw{.ofCase = lossRulesOfCase, .ofPlay = lossRulesOfPlay};

} // namespace levels
