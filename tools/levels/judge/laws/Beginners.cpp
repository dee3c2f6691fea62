// Whoever has just begun wins too, though not at the first try.
#include "core/MissionId.h"
#include "levels/judge/Beginner.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// A boss is there to be lost against.
std::string WhyItTakesASureHand(const Case& played, const Play& play) {
    const auto isBoss = [](const Person& person) { return person.Is("boss #"); };
    if (play.loud.empty() || std::ranges::any_of(played.level.people, isBoss))
        return "";
    constexpr int chaptersToLearn = 2;
    const bool isEarly = MissionId(played.mission).chapter <= chaptersToLearn;
    const Beginner beginner(played, play.loud, isEarly ? 1 : 2);
    if (beginner.isContent)
        return "";
    std::vector<std::string> losses;
    for (const auto& [why, times] : beginner.losses)
        losses.push_back(std::to_string(times) + " times " + why);
    return "a beginner wins only " + std::to_string(beginner.won) + " of " + std::to_string(beginner.tries) +
           " tries: " + Join(losses, ", ");
}

constexpr RuleOfWin beginnerRules[]{WhyItTakesASureHand};

} // namespace

constinit const Law BeginnerLaw{.ofWin = beginnerRules};

} // namespace levels
