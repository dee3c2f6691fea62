#pragma once

#include "core/Types.h"
#include "data/records/RecordFields.h"

struct SevenDayData {
    int signInDay = 0; ///< from 1
    Daily signInTime;
    bool IsReset = false;

    const FieldList& Fields() const;
};

struct PermitData {
    std::string id;
    bool normalGet = false;
    bool specialGet = false;

    const FieldList& Fields() const;
};

/// One season of the thirty-day pass.
struct PermitSeason {
    bool unlock = false; ///< of the second row of rewards
    int point = 0;
    Date endTime;
    bool adsFree = false;
    std::vector<PermitData> permitDataList;

    const FieldList& Fields() const;
};

/// The season that runs.
struct PermitDatas : PermitSeason {
    std::vector<PermitSeason> before; ///< those that are over and have not paid all yet

    const FieldList& Fields() const;
};

struct TaskData {
    TaskType taskType = TaskType::DailyLogin;
    int target = 0;
    int times = 0;
    bool collectd = false;
    std::string iconUrl;
    std::string desc;
    int point = 0; ///< for the pass

    bool IsComplete() const { return times >= target; }
    const FieldList& Fields() const;

private:
    friend void VisitValue(FieldVisitor& visitor, TaskData& data);

    bool complete = false; ///< written for other readers of the save, and never read
};

struct DailyTaskDatas {
    Daily updateTime;
    std::vector<TaskData> taskDataList;

    const FieldList& Fields() const;
};

struct TaskStatus {
    int target = 0;
    bool collectd = false;

    const FieldList& Fields() const;
};

struct WeekTaskData {
    TaskType taskType = TaskType::DailyLogin;
    int times = 0;
    std::vector<TaskStatus> taskStatusList;
    std::string iconUrl;
    std::string desc;
    int point = 0;

    const FieldList& Fields() const;
};

struct WeekTaskDatas {
    Daily updateTime;
    std::vector<WeekTaskData> weekTaskDataList;

    const FieldList& Fields() const;
};

struct FestivalDatas {
    std::vector<Flag> HalloTaskCompletelist, halloRewardGetlist; ///< one for each day
    int GetRewardTime = 0;                                       ///< the day in the chain of gifts
    Daily LastGetTime;
    bool TodayJoinHall = false;
    Daily joinhallTime;
    bool TodayTaskComplete = false; ///< always written as false

    const FieldList& Fields() const;
};

struct ActivityDatas {
    int Times = 0;

    const FieldList& Fields() const;
};

struct MailData {
    std::string id;
    bool confirm = false; ///< its rewards are taken

    const FieldList& Fields() const;
};

struct MailDatas {
    std::vector<MailData> mailDataList;

    const FieldList& Fields() const;
};

struct SideTaskData {
    std::string taskid;
    bool pass = false;
    bool showani = false; ///< the map has shown that it is open

    const FieldList& Fields() const;
};

struct SideTaskDatas {
    std::vector<SideTaskData> taskdatalist;

    const FieldList& Fields() const;
};

struct ExMissionData {
    std::string id;
    bool pass = false;
    bool showani = false;

    const FieldList& Fields() const;
};

struct ExMissionDatas {
    std::vector<ExMissionData> exDatalist;
    bool FreeCarGet = false;

    const FieldList& Fields() const;
};
