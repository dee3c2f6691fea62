#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// What a player does who shoots at the wrong moment: no fight may go on for ever then.
struct Ends {
    Ends() = default;
    Ends(const Case& played, const std::vector<Shot>& winning);

    /// What leaves a level that can neither be won nor ends, and when it falls.
    std::vector<std::string> stuck;
    bool outlastsWatching = false; ///< nor does it when the player has only watched for a while
    std::set<std::string> onAir;   ///< who uses what is gone
    std::set<std::string> unhurt;  ///< through whom a train drives
    /// What leaves a level that is lost only long after the last thing that a player can do.
    std::vector<std::string> idle;
};

} // namespace levels
