/*
 * Turns what was measured in a watch or a play into complaints in words. The rules are lambdas
 * that capture nothing, in three arrays by what they look at, and an empty string means that a
 * rule is content. Two of the ComplaintsOf functions run their arrays and let Note drop the empty
 * answers. The third has no array: it compares the view of one level with those of all.
 */
#include "levels/judge/Rules.h"

namespace levels {

namespace {

/// A rule answers what is wrong, or nothing.
using RuleOfTarget = std::string (*)(const Level&, const TimeLine&);
using RuleOfWatch = std::string (*)(const Level&, const Watch&);
using RuleOfPlay = std::string (*)(const Play&);

// These run once for each line of the watch. Their words follow its name and a space, so each has
// to read on from a name.
constexpr RuleOfTarget rulesOfTarget[]{
    [](const Level&, const TimeLine& line) -> std::string {
        // The order matters: front() needs a chance, so the empty list is answered first. A single
        // chance of 11 s is called short, while one of 12 s goes on to the last test, as two short
        // ones do. There a first chance at 60 s still passes and one at 61 s does not.
        const std::vector<TimeLine::Chance> chances = line.Chances();
        if (chances.empty())
            return line.picture > 0 ? "gives no moment of 4 s" : "gives no chance of 2.5 s";
        if (chances.size() == 1 && chances.front().seconds < 12)
            return "gives one chance only, and a short one";
        return chances.front().from > 60 ? "gives no chance in the first minute" : "";
    },
    [](const Level&, const TimeLine& line) -> std::string {
        return line.isEverLarge ? "" : "is never 36 points high in the scope";
    },
    [](const Level& level, const TimeLine& line) -> std::string {
        // A line with a picture is judged by its marks alone and returns here. The test for
        // doubles is for the other targets.
        if (line.picture > 0)
            return line.marks.find(TimeLine::Unknown) == std::string::npos
                       ? ""
                       : "can be taken while nobody sees it";
        const auto isDouble = [&](const Person& other) { return IsDouble(other, *line.target); };
        const bool isLost = std::ranges::any_of(level.people, isDouble) && !level.Setting("known by *");
        return isLost ? "has a double, and no `known by` tells them apart" : "";
    },
};

constexpr RuleOfWatch rulesOfWatch[]{
    [](const Level& level, const Watch& watch) -> std::string {
        return watch.isTargetInMiddle && level.id != "Main_01_01"
                   ? "the target stands in the middle of the first picture"
                   : "";
    },
    [](const Level& level, const Watch& watch) -> std::string {
        constexpr double longestWait = 45; // seconds
        // The length of the watch is the number of marks times the step. If that makes 100 s and
        // the last chance begins at 40 s and lasts 10 s, 50 s are left, which is more than 45 and
        // a complaint. That there are chances is tested before back() is read. Only the first such
        // line is named.
        for (const TimeLine& line : watch.lines)
            if (const auto chances = line.Chances(); line.picture > 0 && !level.Setting("limit #") &&
                                                     !chances.empty() &&
                                                     static_cast<double>(line.marks.size()) * TimeLine::Step -
                                                             chances.back().from - chances.back().seconds >
                                                         longestWait)
                return "goes on after the last moment of " + line.name;
        return "";
    },
    [](const Level& level, const Watch& watch) -> std::string {
        if (watch.inFirstPicture >= level.View().people)
            return "";
        return "the first picture has " + std::to_string(watch.inFirstPicture) +
               " people, and this roof asks for " + std::to_string(level.View().people);
    },
};

constexpr RuleOfPlay rulesOfPlay[]{
    [](const Play& play) -> std::string {
        // With a camera only the pictures have to win: the two rules about shots below are content
        // as soon as there is one.
        return play.hasCamera && !play.isPhotographed ? "no pictures win" : "";
    },
    [](const Play& play) -> std::string {
        return play.loud.empty() && !play.hasCamera ? "no order of loud shots wins" : "";
    },
    [](const Play& play) -> std::string {
        return play.muffled.empty() && !play.hasCamera ? "no order of muffled shots wins" : "";
    },
    [](const Play& play) -> std::string {
        return play.calledBack.empty() ? "" : "called back from the flight: " + Join(play.calledBack, ", ");
    },
    [](const Play& play) -> std::string {
        return play.notLost.empty() ? "" : "cannot be lost as it says: " + Join(play.notLost, ", ");
    },
};

// An empty complaint has to be dropped before the name is put in front, or each rule that is
// content would leave a bare name in the list.
void Note(Complaints& complaints, const std::string& about, const std::string& complaint) {
    if (!complaint.empty())
        complaints.push_back(about + complaint);
}

} // namespace

Complaints ComplaintsOf(const Level& level, const Watch& watch) {
    Complaints complaints;
    for (const TimeLine& line : watch.lines)
        for (const RuleOfTarget rule : rulesOfTarget)
            Note(complaints, line.name + " ", rule(level, line));
    for (const RuleOfWatch rule : rulesOfWatch)
        Note(complaints, "", rule(level, watch));
    return complaints;
}

Complaints ComplaintsOf(const Play& play) {
    Complaints complaints;
    for (const RuleOfPlay rule : rulesOfPlay)
        Note(complaints, "", rule(play));
    return complaints;
}

Complaints ComplaintsOf(const Level& level, const std::vector<Level>& all) {
    constexpr std::size_t mostOfView = 4;
    constexpr float sameDirection = 12; // degrees
    // Both directions have length 1, so their dot product is the cosine of the angle between them.
    // It grows as the angle shrinks, so "within 12 degrees" means greater than cos 12, about
    // 0.978.
    const auto directionOf = [](const Level& one) { return glm::normalize(one.Looks() - one.View().eye); };
    std::vector<std::string> alike;
    for (const Level& other : all)
        if (other.place == level.place && other.roof == level.roof &&
            glm::dot(directionOf(other), directionOf(level)) > std::cos(glm::radians(sameDirection)))
            alike.push_back(other.id);
    // The level is as near to its own direction as can be, so it counts too if it is in the list.
    // Four alike pass, and the fifth brings the complaint, with the ids of all five.
    if (alike.size() <= mostOfView)
        return {};
    return {"one view serves more than four levels: " + Join(alike, ", ")};
}

} // namespace levels
