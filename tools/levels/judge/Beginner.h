#pragma once

#include "levels/judge/Trial.h"

#include <map>

namespace levels {

/// Plays shots that win as somebody new does: he looks about for a while, is late, aims a little beside, and
/// goes on after a miss. Two tries that win are enough; else there has to be a moment to begin at which he
/// wins most.
struct Beginner {
    /// `mayLose` of six tries.
    Beginner(const Case& played, const std::vector<Shot>& order, int mayLose);

    bool isContent = false;
    int tries = 0, won = 0;
    std::map<std::string, int> losses; ///< what they say, and how often
};

} // namespace levels
