#pragma once

#include "levels/judge/Watch.h"

namespace levels {

/// What happens when somebody shoots.
struct Play {
    Play(const Case& played, const Watch& watch);

    /// That wins, loud and with a muffler. Empty: none was found.
    std::vector<Shot> loud, muffled;
    bool hasCamera = false, isPhotographed = false; ///< in place of them: whether taking all pictures wins
    std::vector<std::string> notLost;    ///< ways to lose that the level lists, and that do not come about
    std::vector<std::string> calledBack; ///< people, from their flight
};

} // namespace levels
