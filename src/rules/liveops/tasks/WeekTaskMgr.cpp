/*
 * Builds the tasks of the week from the head of the pool, counts progress on them and marks their
 * steps as claimed. InitWeekTasks only raises a flag and asks for the next frame; BuildIfDue
 * lowers it and builds. TaskMgr may therefore call BuildIfDue earlier in that frame, and the later
 * call finds nothing to do.
 */
#include "rules/liveops/tasks/WeekTaskMgr.h"

#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/saves/SaveManager.h"
#include "engine/base/DateText.h"
#include "rules/liveops/tasks/AddProgress.h"

FIELDS(WeekTask, type, iconUrl, targetList, point, desc)
FIELDS(WeekTaskMgr, allWeekTaskList, weekTaskNum)

namespace {

// With Sunday as 0, a Monday goes back (1 + 6) % 7 = 0 days and a Sunday (0 + 6) % 7 = 6.
Date MondayOf(Daily day) { return day.date.Midnight().AddDays(-((day.date.DayOfWeek() + 6) % 7)); }

} // namespace

void WeekTaskMgr::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &WeekTaskMgr::GotServerTimeCallback);
}

void WeekTaskMgr::Load(const WeekTaskDatas* stored) {
    if (stored) {
        weekTaskDatas_ = *stored;
        return;
    }
    Log::ErrorByDesign("WeekTaskMgr Load");
    InitWeekTasks();
}

bool WeekTaskMgr::IsOver() const {
    // Mondays are compared, not days, so tasks built on a Wednesday last through the Sunday after
    // it.
    return weekTaskDatas_ && MondayOf(weekTaskDatas_->updateTime) != MondayOf(Daily::Today());
}

void WeekTaskMgr::GotServerTimeCallback() {
    if (!IsOver())
        return;
    Log::ErrorByDesign("WeekTaskMgr GotServerTimeCallback");
    InitWeekTasks();
}

void WeekTaskMgr::RegisterWeekTask(TaskType taskType, int time) {
    if (!weekTaskDatas_)
        return;
    AddProgress(weekTaskDatas_->weekTaskDataList, taskType, time);
    SaveManager::Instance()->Save(*this);
}

void WeekTaskMgr::Collect(std::size_t task, std::size_t step) {
    weekTaskDatas_.value().weekTaskDataList.at(task).taskStatusList.at(step).collectd = true;
    SaveManager::Instance()->Save(*this);
}

void WeekTaskMgr::InitWeekTasks() {
    isBuildDue_ = true;
    AfterFrames(1, &WeekTaskMgr::BuildIfDue);
}

void WeekTaskMgr::BuildIfDue() {
    if (!std::exchange(isBuildDue_, false))
        return;
    WeekTaskDatas week{Daily::Today(), {}};
    Log::ErrorByDesign("InitWeekTasks updateTime:" + WriteDate(TimeMgr::Instance()->NowTime()));
    // The former week stays in place here, since the new one is stored only at the end.
    if (std::ssize(allWeekTaskList) < weekTaskNum)
        return Log::Error("the pool of weekly tasks has fewer than " + std::to_string(weekTaskNum));
    for (const WeekTask& entry :
         std::span(allWeekTaskList).first(static_cast<std::size_t>(std::max(weekTaskNum, 0)))) {
        WeekTaskData task{entry.type, 0, {}, entry.iconUrl, entry.desc, entry.point};
        // Each target becomes a step of its own, which Collect can mark apart from the others.
        for (const int target : entry.targetList)
            task.taskStatusList.push_back({target});
        week.weekTaskDataList.push_back(std::move(task));
    }
    weekTaskDatas_ = std::move(week);
    SaveManager::Instance()->Save(*this);
}
