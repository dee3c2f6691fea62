#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"
#include "rules/economy/RewardList.h"

/// What the player has won and was not there to collect: a gift of yesterday, the rest of a season, the prize
/// of a wheel that still ran when the game ended. It is paid as soon as that is noticed, and told when he
/// next stands on the terrace.
class LateRewards : public TSingleton<LateRewards> {
public:
    /// To somebody who is there it is shown at once, and `close` follows.
    static void Grant(const RewardList& rewards, bool isThere, PanelAction close = {});
    bool Tell(); ///< answers whether there was anything
    const RewardList& Untold() const { return paid_; }

private:
    RewardList paid_;   ///< and not told
    std::string notes_; ///< what did not fit, or was owned already
};
