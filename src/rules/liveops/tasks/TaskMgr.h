#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"

/// An entry of the pool.
struct DailyTask {
    TaskType type = TaskType::DailyLogin;
    std::string iconUrl;
    int target = 1;
    int point = 0;    ///< for the pass
    std::string desc; ///< a text id; most take the target as {0}

    const FieldList& Fields() const;
};

/// The tasks of the day, drawn anew when the clock is set on another one, and the one call by which the whole
/// game reports progress. Its values stand in content/templates/managers/.
class TaskMgr : public TSingleton<TaskMgr>, public ISaveAble<DailyTaskDatas> {
public:
    /// Needs a login, a film, and a day's number of tasks that are open to everybody.
    std::vector<DailyTask> allDailyTaskList;
    int dailyTaskNum = 6;
    TaskType testTaskType = TaskType::DailyLogin; ///< what a developer reports by hand
    int time_Test = 1;

    /// Adds to the first task of the type, also beyond its target, and passes the report on to the week.
    void RegisterTask(TaskType taskType, int time);
    /// Null until the first draw. The login and the film come first.
    const DailyTaskDatas* GetDailyTaskDatas() const { return dailyTaskDatas_ ? &*dailyTaskDatas_ : nullptr; }
    /// Not towards new missions, once the story is won.
    static bool CanProgress(TaskType type);
    /// The player has come far enough for what it asks. Only such tasks are dealt.
    static bool IsOpen(TaskType type);
    /// Marks the task in this slot as claimed. Its points are the caller's to grant.
    void Collect(std::size_t slot);

    bool IsOver() const;   ///< their day has ended, and the next ones are not there yet
    void InitDailyTasks(); ///< draws in the next frame, once however often it is asked until then
    static const DailyTask* GetDailyTask(std::span<const DailyTask> pool, TaskType type); ///< the first

    DailyTaskDatas Save() const override { return dailyTaskDatas_.value_or(DailyTaskDatas()); }
    void Load(const DailyTaskDatas* stored) override;
    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void GotServerTimeCallback();
    void Draw();
    DailyTask TakeFor(int slot, std::vector<DailyTask>& pool);

    std::optional<DailyTaskDatas> dailyTaskDatas_;
    bool isDrawDue_ = false;
};
