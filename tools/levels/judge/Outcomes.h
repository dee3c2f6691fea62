#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// How a fight ends for who has done his part, or has let somebody go.
struct Outcomes {
    Outcomes() = default;
    /// Shots that win; none with the camera.
    Outcomes(const Case& played, const std::vector<Shot>& winning);

    std::vector<std::string> ticking; ///< whose fall wins while what it has set off still ticks
    std::string unseen;               ///< who arrives and wins it where the player doesn't look, and when
    std::vector<std::string> late;    ///< after which wrong choice it is lost, but only long after
};

} // namespace levels
