#pragma once

#include "core/Types.h"

#include <string>
#include <vector>

enum class SelectTask { Day, week };

/// A task of the day, or the step at which one of the week stands, as it was when it was asked for.
struct PassTask {
    enum class State { Claimable, Open, Done };

    SelectTask list = SelectTask::Day;
    std::size_t slot = 0, step = 0; ///< in its manager's record
    State state = State::Open;
    TaskType taskType = TaskType::DailyLogin;
    int times = 0, target = 0;
    int point = 0;
    std::string iconUrl, desc;

    /// What can be claimed first, what is done last. A weekly task without steps is not among them.
    static std::vector<PassTask> Of(SelectTask list);

    bool IsClaimable() const { return state == State::Claimable; }
    /// Marks it and adds its points to the pass. False, and nothing happens, unless it stands so now.
    bool Claim() const;
    /// What was done in a day or a week that is over, and not claimed in time.
    static void ClaimOverdue();
};
