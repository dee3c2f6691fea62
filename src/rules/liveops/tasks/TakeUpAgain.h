#pragma once

#include "rules/liveops/pass/PassTask.h"

#include <utility>

// The tasks of a day or of a week belong to their date. A clock that is wrong for a while begins others; when
// it comes back, so do those that it has left.

/// The new ones remember those that they replace.
template <class Tasks> void PutAside(Tasks old, Tasks& next) {
    old.before.clear();
    next.before = {std::move(old)};
}

/// Whether those before are the ones of today. Then they stand again, and remember the others, of which
/// nothing waits to be claimed any more.
template <class Tasks, class IsOfToday> bool TakeUpAgain(Tasks& tasks, const IsOfToday& isOfToday) {
    if (tasks.before.empty() || !isOfToday(tasks.before.front()))
        return false;
    PassTask::ClaimOverdue();
    Tasks again = std::move(tasks.before.front());
    PutAside(std::move(tasks), again);
    tasks = std::move(again);
    return true;
}
