#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Knows since when a player has had nobody to shoot at, though the fight goes on: he wonders whom he has
/// missed, or whether the game hangs.
class Idleness : public Component {
public:
    static constexpr double Longest = 10; ///< seconds that he bears

    static Idleness& In(Trial& trial);
    double Seconds() const { return now_ - busy_; } ///< until now, or until the end
    void OnFrame() override;

private:
    bool HasWork() const;

    const Trial* trial_ = nullptr;
    double busy_ = 0, now_ = 0; ///< seconds of the fight
};

} // namespace levels
