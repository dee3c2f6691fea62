// Whatever a player does first, the fight goes on for him, or ends.
#include "levels/judge/Crowding.h"
#include "levels/judge/Idleness.h"
#include "levels/judge/Laws.h"
#include "levels/judge/Runners.h"
#include "levels/judge/Unmoved.h"

namespace levels {

namespace {

/// Until nobody has been in reach for a while, or so long that somebody always will be.
void LookOn(Trial& trial, const Idleness& idleness, double longest) {
    constexpr double forGood = 15; // seconds
    for (const double end = trial.Now() + longest;
         !Trial::IsOver() && trial.Now() < end && idleness.Seconds() < forGood;)
        trial.Run(0.5);
}

/// The deed answers whether it could be done. After it he only looks on. At last he tries whoever and
/// whatever he can reach, and waits.
using Deed = std::function<bool(Trial&)>;

/// What he sees meanwhile.
struct Sights {
    std::set<std::string> inOneSpot, unmoved;
    std::string hurried; ///< what is wrong with shots at who runs
};

bool IsDesertedAfter(const Case& played, const Deed& deed, Sights& seen) {
    constexpr double round = 75, moment = 1, longest = 60; // seconds
    Trial trial(played, true);
    const Idleness& idleness = Idleness::In(trial);
    const Crowding& crowding = Crowding::In(trial);
    const Unmoved& unmoved = Unmoved::In(trial);
    const Runners& runners = Runners::In(trial);
    if (!deed(trial))
        return false;
    LookOn(trial, idleness, round);
    seen.inOneSpot.insert(crowding.pairs.begin(), crowding.pairs.end());
    seen.unmoved.insert(unmoved.names.begin(), unmoved.names.end());
    if (seen.hurried.empty())
        seen.hurried = runners.Fault();
    std::vector<std::string> rest = played.Openers();
    for (const Person* target : played.level.Targets())
        rest.push_back(target->name);
    for (const std::string& name : rest)
        if (!Trial::IsOver())
            trial.Fell(name, moment);
    while (!Trial::IsOver() && idleness.Seconds() < longest) {
        trial.Run(1);
        if (idleness.Seconds() < 1) // somebody is there
            return false;
    }
    return !Trial::IsOver();
}

/// What may fall first, and whom his first shot may drive away.
std::map<std::string, Deed> DeedsIn(const Case& played, const std::vector<Shot>& winning) {
    constexpr double patience = 30; // seconds
    std::map<std::string, Deed> deeds;
    std::vector<std::string> all = played.Openers();
    for (const Person* target : played.level.Targets())
        all.push_back(target->name);
    for (const std::string& name : all)
        deeds[name] = [=](Trial& trial) { return trial.Fell(name, patience); };
    for (const Person& person : played.level.people)
        if (person.Is("keep") && std::ranges::any_of(person.answers, [](const Answer& answer) {
                return answer.reason.form == "frightened";
            }))
            deeds["the courage of " + person.name] = [&winning, name = person.name](Trial& trial) {
                if (!trial.Follow({winning.front()}) || Trial::IsOver())
                    return false;
                Trial::Frighten(name);
                return true;
            };
    return deeds;
}

std::string InOneSpot(const std::set<std::string>& pairs) {
    return pairs.empty() ? "" : "stand inside each other: " + Join({pairs.begin(), pairs.end()}, ", ");
}

std::string WhatFollows(const Case& played, const Play& play) {
    if (play.hasCamera)
        return "";
    std::vector<std::string> deserted;
    Sights seen;
    for (const auto& [name, deed] : DeedsIn(played, play.muffled))
        if (IsDesertedAfter(played, deed, seen))
            deserted.push_back(name);
    if (!deserted.empty())
        return "goes on for ever, with nobody and nothing left to shoot at, once this has fallen first: " +
               Join(deserted, ", ");
    if (!seen.unmoved.empty())
        return "somebody falls before their eyes, and they don't mind: " +
               Join({seen.unmoved.begin(), seen.unmoved.end()}, ", ");
    return seen.inOneSpot.empty() ? seen.hurried : InOneSpot(seen.inOneSpot);
}

constexpr RuleOfWatch deedRulesOfWatch[]{
    [](const Level&, const Watch& watch) { return InOneSpot(watch.inOneSpot); },
};
constexpr RuleOfWin deedRules[]{WhatFollows};

} // namespace

constinit const Law DeedLaw{.ofWatch = deedRulesOfWatch, .ofWin = deedRules};

} // namespace levels
