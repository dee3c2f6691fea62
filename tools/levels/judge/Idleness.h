#pragma once

#include "levels/judge/Onlooker.h"

namespace levels {

/// Knows since when a player has had nobody to shoot at, though the fight goes on: he wonders whom he has
/// missed, or whether the game hangs.
class Idleness : public Onlooker<Idleness> {
public:
    static constexpr double Longest = 10; ///< seconds that he bears
    static constexpr double Pause = 0.2;

    double Seconds() const { return now_ - busy_; } ///< until now, or until the end
    void Look();

private:
    bool HasWork() const;

    double busy_ = 0; ///< second of the fight in which he last had something to do
};

} // namespace levels
