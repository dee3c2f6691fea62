/*
 * Judges the timing of a target's chances where the level sets `once` or `beat`: a single chance
 * needs a visible run-up, a beat needs even gaps. Both rules return an empty string when they have
 * no complaint, also where their setting is absent.
 */
#include "levels/judge/Laws.h"

namespace levels {

namespace {

constexpr RuleOfTarget answerRules[]{
    [](const Level& level, const TimeLine& line) -> std::string {
        constexpr double ahead = 5; // seconds
        const std::vector<TimeLine::Chance> chances = line.Chances();
        if (!level.Setting("once") || chances.size() != 1)
            return "";
        const auto first =
                       static_cast<std::size_t>((chances.front().from - line.began) / TimeLine::Step + 0.5),
                   steps = static_cast<std::size_t>(ahead / TimeLine::Step);
        // The min keeps the start from falling below zero. If Step were 0.5, a chance 3 s after
        // the beginning would have 6 marks before it instead of 10, and would fail by size alone.
        const std::string before = line.marks.substr(first - std::min(first, steps), std::min(first, steps));
        return before.size() < steps || before.find(Hidden) != std::string::npos
                   ? "gives its one chance before anybody sees it coming"
                   : "";
    },
    [](const Level& level, const TimeLine& line) -> std::string {
        constexpr std::size_t least = 4;
        constexpr double unevenness = 0.25;
        const std::vector<TimeLine::Chance> chances = line.Chances();
        if (!level.Setting("beat") || chances.empty())
            return "";
        if (chances.size() < least)
            return "comes less than four times for a beat";
        std::vector<double> gaps;
        for (std::size_t i = 1; i < chances.size(); ++i)
            gaps.push_back(chances[i].from - chances[i - 1].from);
        // Four chances make three gaps, so the list is never empty here. Gaps from 9 to 12 s pass,
        // since 3 is not above 0.25 * 12 plus a Step.
        const auto [shortest, longest] = std::ranges::minmax(gaps);
        return longest - shortest > unevenness * longest + TimeLine::Step ? "comes unevenly for a beat" : "";
    },
};

} // namespace

constinit const Law AnswerLaw{.ofTarget = answerRules};

} // namespace levels
