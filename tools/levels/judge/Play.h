#pragma once

#include "levels/judge/Ends.h"
#include "levels/judge/Lateness.h"
#include "levels/judge/Outcomes.h"
#include "levels/judge/ShotDown.h"
#include "levels/judge/Watch.h"

namespace levels {

/// Shots that win: the first order that leaves enough health, or else the best. Empty: none was found.
/// Lowers the share of health to what it leaves.
std::vector<Shot> FindOrder(const Case& played, const Watch& watch, bool isMuffled, double& healthLeft);

/// What happens when somebody shoots.
struct Play {
    Play(const Case& played, const Watch& watch);

    /// That wins, loud and with a muffler. Empty: none was found.
    std::vector<Shot> loud, muffled;
    /// Share of the player's health, or of a partner's, that the worse of both orders leaves.
    double healthLeft = 1;
    static constexpr double LeastHealth = 1.0 / 3;
    /// That he lives in his first clothes after somebody has raised a weapon at him.
    double secondsUndressed = std::numeric_limits<double>::infinity();
    static constexpr double LeastSecondsUndressed = 10;
    std::vector<std::string> harmless; ///< people none of whose rockets hurts the player
    std::vector<std::string> traps; ///< things that fall rightly, and kill somebody who has to live later on
    int lostDraws = 0;              ///< of a few others, where waves or jumps are drawn
    bool hasCamera = false, isPhotographed = false; ///< in place of them: whether taking all pictures wins
    std::vector<std::string> notLost;    ///< ways to lose that the level lists, and that do not come about
    std::set<std::string> untrue;        ///< what losses say that is not so
    std::string hurried;                 ///< what is wrong with shots at who runs
    std::vector<std::string> calledBack; ///< people, from their flight
    bool hangsAfterFright = false;       ///< it can neither be won nor ends once all have been frightened
    /// In which the player has nothing left to do, and somebody is still on his way.
    double idleBeforeVictory = 0;
    Ends ends;
    Outcomes outcomes;
    Lateness lateness;
    ShotDown shotDown;
};

} // namespace levels
