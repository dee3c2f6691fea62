#pragma once

#include "rules/economy/RewardList.h"
#include "rules/liveops/pass/PermitManager.h"

/// What lies on one track of one row of the pass, as it was when it was asked for.
/// In place of a thing that the player owns it shows what he will get.
struct PassReward {
    int row = 0;
    PermitType type = PermitType::Normal;
    std::string icon; ///< empty where nothing lies
    std::string count;
    RewardList rewards;

    static PassReward Of(int row, PermitType type);

    /// The second track's first one ends all interruptions, too, until the season does.
    bool IsAdsFree() const { return row == 0 && type == PermitType::Special; }
    /// Grants, shows and marks it. False unless it can be taken now; energy that would not fit stays.
    bool Claim() const;
};
