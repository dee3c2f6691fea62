// Nobody waits for a chance that the time leaves out.
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// Whoever has seen what gives a target away knows him from then on. 0: there was none.
double EndOfLastChance(const TimeLine& line) {
    const std::vector<TimeLine::Chance> chances = line.Chances();
    if (chances.empty())
        return 0;
    const std::size_t known = line.picture == 0 ? line.marks.rfind(Unknown) : std::string::npos;
    const double last =
        known == std::string::npos ? 0 : line.began + static_cast<double>(known) * TimeLine::Step;
    return std::max(last, chances.back().from + chances.back().seconds);
}

/// When the last ten seconds are announced, whoever is still wanted has a chance left.
std::string WhomTheLimitLeavesOut(const Level& level, const Watch& watch) {
    constexpr double announced = 10, least = 2; // seconds
    const Phrase* limit = level.Setting("limit #");
    std::vector<std::string> all;
    for (const TimeLine& line : watch.lines)
        if (const double last = EndOfLastChance(line);
            limit && line.after.empty() && last > 0 && last < limit->Number() - announced + least)
            all.push_back(line.name + " at " + std::to_string(std::lround(last)) + " s");
    return all.empty()
               ? ""
               : "the last ten seconds are announced when the last chance is over: " + Join(all, ", ");
}

constexpr RuleOfWatch limitRulesOfWatch[]{WhomTheLimitLeavesOut};

} // namespace

constinit const Law LimitLaw{.ofWatch = limitRulesOfWatch};

} // namespace levels
