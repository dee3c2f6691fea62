/*
 * Turns the records of the daily and weekly task managers into one list for the pass, and claims
 * entries from it. Each PassTask is a snapshot that carries its slot and step, and Claim looks
 * these up in a fresh list before it marks the task and adds the points. ClaimOverdue takes the
 * same path for lists whose time is over.
 */
#include "rules/liveops/pass/PassTask.h"

#include "engine/files/Preferences.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"

namespace {

template <class Task, class Step>
PassTask AtStep(SelectTask list, std::size_t slot, const Task& task, std::size_t place, const Step& step) {
    using enum PassTask::State;
    // The target is tested first, so a step below it is Open whatever its mark says. With 7 times
    // and a target of 5 it is Claimable until collected, then Done.
    const PassTask::State state = task.times < step.target ? Open : step.collectd ? Done : Claimable;
    return {list,       slot,        place,      state,        task.taskType,
            task.times, step.target, task.point, task.iconUrl, task.desc};
}

std::vector<PassTask> TasksOf(const DailyTaskDatas* day) {
    std::vector<PassTask> tasks;
    // A daily task has no list of steps: it serves as its own step, at place 0.
    for (std::size_t slot = 0; day && slot < day->taskDataList.size(); ++slot)
        tasks.push_back(AtStep(SelectTask::Day, slot, day->taskDataList[slot], 0, day->taskDataList[slot]));
    return tasks;
}

/// Each stands at its first step that is not claimed; without one, at its last if that was reached.
std::vector<PassTask> TasksOf(const WeekTaskDatas* week) {
    std::vector<PassTask> tasks;
    for (std::size_t slot = 0; week && slot < week->weekTaskDataList.size(); ++slot) {
        const WeekTaskData& task = week->weekTaskDataList[slot];
        const std::vector<TaskStatus>& steps = task.taskStatusList;
        auto step = std::ranges::find(steps, false, &TaskStatus::collectd);
        // The test for an empty list must come first, since stepping back from the end needs an
        // element. If targets 5, 10 and 20 are all claimed, the step goes back to place 2, and the
        // task is listed only while its times are at least 20.
        if (step == steps.end() && (steps.empty() || task.times < (--step)->target))
            continue;
        tasks.push_back(
            AtStep(SelectTask::week, slot, task, static_cast<std::size_t>(step - steps.begin()), *step));
    }
    return tasks;
}

/// Each step of the week makes room for the next one.
void ClaimAll(SelectTask list) {
    // Passes repeat until one claims nothing, because a weekly task shows just one step at a time.
    // Claim stands left of the ||, so it runs even after an earlier success.
    for (bool isMore = true; std::exchange(isMore, false);)
        for (const PassTask& task : PassTask::Of(list))
            isMore = task.Claim() || isMore;
}

} // namespace

std::vector<PassTask> PassTask::Of(SelectTask list) {
    std::vector<PassTask> tasks = list == SelectTask::Day
                                      ? TasksOf(TaskMgr::Instance()->GetDailyTaskDatas())
                                      : TasksOf(WeekTaskMgr::Instance()->GetWeekTaskDatas());
    std::erase_if(tasks, [](const PassTask& task) {
        // Only open tasks are dropped for this; one that is claimable or done stays in the list.
        return task.state == State::Open && !TaskMgr::CanProgress(task.taskType);
    });
    // Sorts by the order in which State declares its values, so that order matters. Tasks of equal
    // state keep the order of their slots.
    std::ranges::stable_sort(tasks, {}, &PassTask::state);
    return tasks;
}

bool PassTask::Claim() const {
    const auto isThis = [this](const PassTask& now) {
        // Slot and step alone could match another task after the record was renewed, so the type
        // is compared as well.
        return now.IsClaimable() && now.slot == slot && now.step == step && now.taskType == taskType;
    };
    if (std::ranges::none_of(Of(list), isThis))
        return false;
    const Preferences::OneFlush together;
    if (list == SelectTask::Day)
        TaskMgr::Instance()->Collect(slot);
    else
        WeekTaskMgr::Instance()->Collect(slot, step);
    PermitManager::Instance()->SetPoint(point);
    return true;
}

void PassTask::ClaimOverdue() {
    if (TaskMgr::Instance()->IsOver())
        ClaimAll(SelectTask::Day);
    if (WeekTaskMgr::Instance()->IsOver())
        ClaimAll(SelectTask::week);
}
