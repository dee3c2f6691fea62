/*
 * Deals the tasks of the day from a pool, counts progress on them and marks them as claimed. A
 * load without a record, or a server time on another day, leads to InitDailyTasks, which leaves
 * the work to Draw in the next frame. Draw filters the pool, lets TakeFor fill slot after slot,
 * and reports the login through RegisterTask, which also saves. Each report goes to the day first
 * and then to the week.
 */
#include "rules/liveops/tasks/TaskMgr.h"

#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/saves/SaveManager.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "rules/liveops/tasks/AddProgress.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

FIELDS(DailyTask, type, iconUrl, target, point, desc)
FIELDS(TaskMgr, allDailyTaskList, dailyTaskNum, testTaskType, time_Test)

void TaskMgr::OnCreated() { Listen(EngineNotifications::GotServerTime, &TaskMgr::GotServerTimeCallback); }

void TaskMgr::Load(const DailyTaskDatas* stored) {
    if (stored) {
        dailyTaskDatas_ = *stored;
        return;
    }
    Log::ErrorByDesign("TaskMgr Load");
    InitDailyTasks();
}

// False as well while there are no tasks, so a server time that comes before the first draw asks
// for nothing.
bool TaskMgr::IsOver() const { return dailyTaskDatas_ && !dailyTaskDatas_->updateTime.IsToday(); }

void TaskMgr::GotServerTimeCallback() {
    if (!IsOver())
        return;
    Log::ErrorByDesign("TaskMgr GotServerTimeCallback");
    InitDailyTasks();
}

void TaskMgr::RegisterTask(TaskType taskType, int time) {
    const Preferences::OneFlush together;
    // A report before the first draw is lost to the day, but still counts for the week.
    if (dailyTaskDatas_) {
        AddProgress(dailyTaskDatas_->taskDataList, taskType, time);
        SaveManager::Instance()->Save(*this);
    }
    WeekTaskMgr::Instance()->RegisterWeekTask(taskType, time);
}

bool TaskMgr::CanProgress(TaskType type) {
    return type != TaskType::MainProgress || !MissionsManager::Instance()->CheckMissionPass(
                                                 MissionsManager::Chapters, MissionsManager::LevelsOfChapter);
}

bool TaskMgr::IsOpen(TaskType type) {
    using Campaign::Door;
    switch (type) {
    case TaskType::TargetShooting: return Campaign::IsOpen(Door::Events);
    case TaskType::CashLevel: return Campaign::IsOpen(Door::OddJobs);
    case TaskType::Pvp: return Campaign::IsOpen(Door::Duels);
    default: return true;
    }
}

void TaskMgr::Collect(std::size_t slot) {
    // Before the first draw, or with a slot out of range, this throws and nothing is saved.
    dailyTaskDatas_.value().taskDataList.at(slot).collectd = true;
    SaveManager::Instance()->Save(*this);
}

void TaskMgr::InitDailyTasks() {
    if (!std::exchange(isDrawDue_, true))
        AfterFrames(1, &TaskMgr::Draw);
}

/// A new week comes first, or it would lose this day's login.
void TaskMgr::Draw() {
    // Cleared before the work, so that a new draw can be asked for even when TakeFor throws in
    // this one.
    isDrawDue_ = false;
    WeekTaskMgr::Instance()->BuildIfDue();
    DailyTaskDatas day{Daily::Today(), {}};
    Log::ErrorByDesign("InitDailyTasks:" + WriteDate(TimeMgr::Instance()->NowTime()));
    // A copy, since each slot takes its entry out of it.
    std::vector<DailyTask> pool = allDailyTaskList;
    std::erase_if(pool,
                  [](const DailyTask& entry) { return !IsOpen(entry.type) || !CanProgress(entry.type); });
    for (int slot = 0; slot < dailyTaskNum; ++slot) {
        const DailyTask entry = TakeFor(slot, pool);
        TaskData& task = day.taskDataList.emplace_back();
        task.taskType = entry.type;
        task.target = entry.target;
        task.iconUrl = entry.iconUrl;
        task.desc = entry.desc;
        task.point = entry.point;
    }
    // Only a full day replaces the old one. It must stand before the login is reported, or
    // RegisterTask would have no list to count it in.
    dailyTaskDatas_ = std::move(day);
    RegisterTask(TaskType::DailyLogin, 1); // which saves
}

DailyTask TaskMgr::TakeFor(int slot, std::vector<DailyTask>& pool) {
    const DailyTask* entry = nullptr;
    if (slot < 2)
        entry = GetDailyTask(pool, slot == 0 ? TaskType::DailyLogin : TaskType::WatchAd);
    else if (!pool.empty())
        entry = pool.data() + GetWorld().random.Range(0, static_cast<int>(pool.size()));
    if (!entry)
        throw std::runtime_error("the pool of daily tasks has nothing for slot " + std::to_string(slot));
    // Copied before the erase, as entry points into the pool. No entry can fill two slots of a
    // day.
    DailyTask taken = *entry;
    pool.erase(pool.begin() + (entry - pool.data()));
    return taken;
}

const DailyTask* TaskMgr::GetDailyTask(std::span<const DailyTask> pool, TaskType type) {
    const auto entry = std::ranges::find(pool, type, &DailyTask::type);
    return entry == pool.end() ? nullptr : &*entry;
}
