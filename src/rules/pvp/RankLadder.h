#pragma once

#include "core/Types.h"

#include <optional>

struct PVPupPanelItem;
struct PvpRankEntity;

/// The ranks as a ladder: one rung for each row of PvpRank, 100 points high, the last one without an end.
namespace RankLadder {

int Rungs();
const PvpRankEntity& RungAt(int index);
int LeastOf(int index); ///< the score on which the rung begins
int RungOf(int score);

/// How the result of a match moves along the ladder: over one rung, or over the first and the last of its
/// way.
struct Climb {
    static constexpr float Seconds = 3; ///< for all of it
    struct Phase {
        int rung, from, to; ///< scores
        float seconds;
    };
    Phase first;
    std::optional<Phase> second{};

    static Climb Of(int oldScore, int newScore);
};

/// Grants what the ranks up to the old score pay and have not paid yet in this season, and the one reward
/// that a won match brings: of the rank before it, or else of the next one. All in one window.
void Collect(const PVPupPanelItem& match);

} // namespace RankLadder
