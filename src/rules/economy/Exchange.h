#pragma once

#include "rules/economy/RewardList.h"

#include <optional>
#include <string>

/// What comes of rewards: of what is counted as much as fits, and for each weapon and each piece of gear that
/// the player owns by then its worth.
struct Exchange {
    RewardList rewards;
    std::string description; ///< says what was changed; empty when nothing was

    static Exchange Of(const RewardList& promised);

    /// For whoever promises this one: what would come now in its place. Nothing when it would come itself.
    static std::optional<GetRewardItem> InPlaceOf(const GetRewardItem& thing);
    /// For whoever sells these: the player has all of them already.
    static bool IsOwnedWhole(const RewardList& goods);
};
