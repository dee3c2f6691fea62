#pragma once

#include "rules/liveops/pass/PassTask.h"

#include <algorithm>
#include <utility>
#include <vector>

// The tasks of a day or of a week belong to their date. A clock that is wrong for a while begins others; when
// it comes back, so do those that it has left.

constexpr std::size_t MostBefore = 3; ///< a clock may be wrong in more than one way before it is right again

/// The new ones remember those that they replace, and what these remember.
template <class Tasks> void PutAside(Tasks old, Tasks& next) {
    std::vector<Tasks> before = std::exchange(old.before, {});
    before.insert(before.begin(), std::move(old));
    before.resize(std::min(before.size(), MostBefore));
    next.before = std::move(before);
}

/// Whether some of those before are the ones of today. Then they stand again, and remember the others, of
/// which nothing waits to be claimed any more but the visit on a day that is still to come.
template <class Tasks, class IsOfToday> bool TakeUpAgain(Tasks& tasks, const IsOfToday& isOfToday) {
    const auto found = std::ranges::find_if(tasks.before, isOfToday);
    if (found == tasks.before.end())
        return false;
    PassTask::ClaimOverdue();
    Tasks again = std::move(*found);
    tasks.before.erase(found);
    PutAside(std::move(tasks), again);
    tasks = std::move(again);
    return true;
}
