// Who looks about first plays the same game, and is not sent waiting for what can't come.
#include "levels/judge/Crowding.h"
#include "levels/judge/Laws.h"
#include "levels/judge/Rounds.h"

namespace levels {

namespace {

/// Looks on for longer than anything lasts that comes round.
std::string WhatLaterRoundsChange(const Case& played, const Play&) {
    constexpr double seconds = 150;
    const auto goesRound = [](const Person& person) { return !person.vehicle && person.ComesRound(); };
    if (played.level.Setting("limit #") || std::ranges::count_if(played.level.people, goesRound) < 2)
        return "";
    Trial trial(played, true);
    std::set<std::string>& faults = Rounds::In(trial).faults;
    const Crowding& crowding = Crowding::In(trial);
    trial.AwaitLoss(seconds);
    for (const std::string& pair : crowding.pairs)
        faults.insert(pair + " stand inside each other");
    return faults.empty()
               ? ""
               : "a later round is not as the first: " + Join({faults.begin(), faults.end()}, ", ");
}

constexpr RuleOfWin latenessRulesOfWin[]{WhatLaterRoundsChange};

constexpr RuleOfPlay latenessRulesOfPlay[]{
    [](const Play& play) -> std::string {
        const double late = play.lateness.lostAfter;
        return late == 0 ? ""
                         : "is lost by who looks about first, and shoots after " +
                               std::to_string(std::lround(late)) + " s";
    },
};

} // namespace

constinit const Law LatenessLaw{.ofPlay = latenessRulesOfPlay, .ofWin = latenessRulesOfWin};

} // namespace levels
