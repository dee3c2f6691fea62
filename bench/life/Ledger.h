#pragma once

#include "core/PanelName.h"
#include "life/Diary.h"
#include "life/Possessions.h"

#include <vector>

/// Knows what a player owned before a deed, and names what that deed could not take or give: only where
/// something is sold may money go, all else stays for good, and what a reward shows comes once.
class Ledger {
public:
    explicit Ledger(Diary& diary) : diary_(diary) {}

    void Open(); ///< before a deed
    /// After it. It may have been done several times at once; only a trade may cost money.
    void Close(int times, bool isTrade);

private:
    void CheckLosses(const Possessions& now, bool isTrade);
    void CheckReward(const Possessions& now, int times);

    Diary& diary_;
    Possessions owned_;
    std::vector<PanelName> windows_;
};
