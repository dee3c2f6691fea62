#pragma once

#include "levels/judge/Watch.h"

namespace levels {

/// What becomes of who looks about first, and takes his time from one target to the next.
struct Lateness {
    Lateness() = default;
    /// Shots that win in time.
    Lateness(const Case& played, const Watch& watch, const std::vector<Shot>& winning);

    double lostAfter = 0; ///< seconds of looking on: what won before wins no more, and it goes on; 0: never
};

} // namespace levels
