#pragma once

#include "core/Types.h"

#include <climits>
#include <vector>

/// Of a day or of a week: the first task of the type counts alone.
template <class Task> void AddProgress(std::vector<Task>& tasks, TaskType type, int amount) {
    if (const auto task = std::ranges::find(tasks, type, &Task::taskType); task != tasks.end())
        task->times = static_cast<int>(std::clamp<long long>(0LL + task->times + amount, INT_MIN, INT_MAX));
}
