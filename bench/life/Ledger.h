#pragma once

#include "core/PanelName.h"
#include "engine/base/Date.h"
#include "engine/base/Ref.h"
#include "life/Diary.h"
#include "life/Possessions.h"

#include <vector>

class LateRewards;

bool Sells(PanelName window); ///< money is spent there

/// Knows what a player owned before a deed, and names what that deed could not take or give: only where
/// something is sold may money go, all else stays for good, what a reward shows comes once, and no money
/// comes by itself. What he had won before and was not there to collect may come at any time: it waits to be
/// told.
class Ledger {
public:
    explicit Ledger(Diary& diary) : diary_(diary) {}

    void Open(); ///< before a deed
    /// After it. It may have been done several times at once; only a trade may cost money.
    void Close(int times, bool isTrade);

private:
    void CheckLosses(const Possessions& now, bool isTrade);
    void CheckReward(const Possessions& now, int times);
    void CheckSource(const Possessions& now);
    /// Of some money, without what had been won before.
    int NewGain(const Possessions& now, const std::string& name) const;

    Diary& diary_;
    Possessions owned_, untold_;
    Ref<LateRewards> teller_; ///< of what is untold; a new program has another
    std::vector<PanelName> windows_;
    bool wasPaying_ = false;
    Date day_;
    int films_ = 0; ///< seen so far
};
