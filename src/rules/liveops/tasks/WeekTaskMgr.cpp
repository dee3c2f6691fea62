#include "rules/liveops/tasks/WeekTaskMgr.h"

#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/saves/SaveManager.h"
#include "engine/base/DateText.h"
#include "rules/liveops/tasks/AddProgress.h"
#include "rules/liveops/tasks/TakeUpAgain.h"

FIELDS(WeekTask, type, iconUrl, targetList, point, desc)
FIELDS(WeekTaskMgr, allWeekTaskList, weekTaskNum)

namespace {

Date MondayOf(Date date) { return date.Midnight().AddDays(-((date.DayOfWeek() + 6) % 7)); }
bool IsOfThisWeek(const WeekTaskDatas& week) {
    return MondayOf(week.updateTime) == MondayOf(TimeMgr::Instance()->NowTime());
}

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

bool WeekTaskMgr::IsOver() const { return weekTaskDatas_ && !IsOfThisWeek(*weekTaskDatas_); }

void WeekTaskMgr::GotServerTimeCallback() {
    if (!IsOver())
        return;
    if (TakeUpAgain(*weekTaskDatas_, IsOfThisWeek))
        return SaveManager::Instance()->Save(*this);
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
    WeekTaskDatas week{TimeMgr::Instance()->NowTime(), {}};
    Log::ErrorByDesign("InitWeekTasks updateTime:" + WriteDate(week.updateTime));
    if (std::ssize(allWeekTaskList) < weekTaskNum)
        return Log::Error("the pool of weekly tasks has fewer than " + std::to_string(weekTaskNum));
    for (const WeekTask& entry :
         std::span(allWeekTaskList).first(static_cast<std::size_t>(std::max(weekTaskNum, 0)))) {
        WeekTaskData task{entry.type, 0, {}, entry.iconUrl, entry.desc, entry.point};
        for (const int target : entry.targetList)
            task.taskStatusList.push_back({target});
        week.weekTaskDataList.push_back(std::move(task));
    }
    if (weekTaskDatas_)
        PutAside(std::move(*weekTaskDatas_), week);
    weekTaskDatas_ = std::move(week);
    SaveManager::Instance()->Save(*this);
}
