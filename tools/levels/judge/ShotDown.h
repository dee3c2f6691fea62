#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Whether what can be shot down does what a player expects of it.
struct ShotDown {
    ShotDown() = default;
    explicit ShotDown(const Case& played);

    /// Half a second after its hit. Most of it, or what is left could still be climbed.
    static bool LeavesItsPlace(Trial& trial, const std::string& thing);

    std::vector<std::string> misses; ///< things, and who stood below them and was gone before they came down
    std::vector<std::string> stands; ///< things that have given way, and are seen where they were
};

} // namespace levels
