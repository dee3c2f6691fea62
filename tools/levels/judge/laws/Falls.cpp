/*
 * Passes on the faults that a watch has gathered about falls and misses, each kind joined with
 * semicolons into one text, or an empty one.
 */
#include "levels/judge/Laws.h"

namespace levels {

namespace {

std::string All(const std::map<std::string, std::string>& faults) {
    std::string all;
    for (const auto& [name, fault] : faults)
        all += (all.empty() ? "" : "; ") + fault;
    return all;
}

constexpr RuleOfWatch fallRules[]{
    [](const Level&, const Watch& watch) { return All(watch.falls.faults); },
    [](const Level&, const Watch& watch) { return All(watch.misses.faults); },
};

} // namespace

constinit const Law FallLaw{.ofWatch = fallRules};

} // namespace levels
