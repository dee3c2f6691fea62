// Who does what the words say has done it, and is told why he has lost.
#include "levels/judge/Laws.h"

namespace levels {

namespace {

// Rounds to the nearest whole number: 0.126 becomes 13 %.
std::string Percent(float share) { return std::to_string(std::lround(100 * share)) + " %"; }

std::string WhyRefused(const Refusals::Subject& subject) {
    // Size is asked first, so a subject that goes over both bounds is told of by its size alone.
    // Being exactly at a bound is no fault.
    if (subject.share > Refusals::Largest)
        return " fills " + Percent(subject.share) + " of the frame, and is called too far away";
    return subject.alike > Refusals::Longest ? " does what the picture is of, and is refused" : "";
}

std::string WhoIsRefused(const Level&, const Watch& watch) {
    const std::map<int, Refusals::Subject> subjects = watch.refusals.Subjects();
    std::vector<std::string> all;
    // Subjects are found by the number of the picture, and a line whose number has no entry
    // passes. Faults are gathered from all lines instead of ending at the first.
    for (const TimeLine& line : watch.lines)
        if (const auto found = subjects.find(line.picture); found != subjects.end())
            if (const std::string why = WhyRefused(found->second); !why.empty())
                all.push_back(line.name + why);
    return Join(all, "; ");
}

/// Who has lost because somebody got there has to know that there was a place to watch.
std::string WhereNobodyMayGet(const Case& played) {
    // Looks for the bare letters, so "gate" is also found in "gates", but not in "Gate".
    const auto says = [&](const std::string& word) {
        return played.level.title.text.find(word) != std::string::npos ||
               played.level.briefing.text.find(word) != std::string::npos;
    };
    // A "too late" step without a spot is passed over, as there is no place to name. Of a spot's
    // name only the first part has to be in the title or the briefing.
    for (const Person& person : played.level.people)
        for (const Step* step : person.AllSteps())
            if (FindPhrase(step->endings, "too late") && step->spot)
                if (const std::string word = Split(step->spot->name).front(); !says(word))
                    return "is lost when somebody gets to a " + word + ", and the briefing has no word of it";
    return "";
}

constexpr RuleOfCase outcomeRulesOfCase[]{WhereNobodyMayGet};
constexpr RuleOfWatch outcomeRulesOfWatch[]{WhoIsRefused};

// These only put into words what the play has gathered; an empty list or string there means no
// complaint.
constexpr RuleOfPlay outcomeRulesOfPlay[]{
    [](const Play& play) -> std::string {
        const std::vector<std::string>& ticking = play.outcomes.ticking;
        return ticking.empty() ? ""
                               : "is won before this has gone off: what falls with " + Join(ticking, ", ");
    },
    [](const Play& play) -> std::string {
        return play.outcomes.unseen.empty() ? "" : "is won out of sight, by " + play.outcomes.unseen;
    },
    [](const Play& play) -> std::string {
        const std::vector<std::string>& late = play.outcomes.late;
        return late.empty() ? "" : "cannot be won any more, and goes on: it ends " + Join(late, ", ");
    },
};

} // namespace

constinit const Law OutcomeLaw{
    .ofCase = outcomeRulesOfCase, .ofWatch = outcomeRulesOfWatch, .ofPlay = outcomeRulesOfPlay};

} // namespace levels
