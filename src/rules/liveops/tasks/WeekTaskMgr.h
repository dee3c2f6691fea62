#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"

/// An entry of the pool.
struct WeekTask {
    TaskType type = TaskType::DailyLogin;
    std::string iconUrl;
    std::vector<int> targetList; ///< of its steps
    int point = 0;               ///< for the pass, at each step
    std::string desc;            ///< a text id

    const FieldList& Fields() const;
};

/// The tasks of the week: always the first of the pool, from Monday, midnight, to Sunday. Its values stand in
/// content/templates/managers/.
class WeekTaskMgr : public TSingleton<WeekTaskMgr>, public ISaveAble<WeekTaskDatas> {
public:
    std::vector<WeekTask> allWeekTaskList;
    int weekTaskNum = 6;

    void RegisterWeekTask(TaskType taskType, int time); ///< for TaskMgr alone
    /// Null until the first week is built.
    const WeekTaskDatas* GetWeekTaskDatas() const { return weekTaskDatas_ ? &*weekTaskDatas_ : nullptr; }
    const WeekTaskDatas* GetWeekDataList() const { return GetWeekTaskDatas(); }
    /// Marks one step of a task as claimed. Its points are the caller's to grant.
    void Collect(std::size_t task, std::size_t step);

    bool IsOver() const;  ///< their week has ended, and the next ones are not there yet
    void InitWeekTasks(); ///< builds in the next frame
    void BuildIfDue();    ///< now, if that was asked for

    WeekTaskDatas Save() const override { return weekTaskDatas_.value_or(WeekTaskDatas()); }
    void Load(const WeekTaskDatas* stored) override;
    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void GotServerTimeCallback();

    std::optional<WeekTaskDatas> weekTaskDatas_;
    bool isBuildDue_ = false;
};
