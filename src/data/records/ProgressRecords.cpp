/*
 * Lists the saved fields of sign-in, pass, tasks, festival, mail and side missions, and keeps the
 * stored completion of a task in step with its counters.
 */
#include "data/records/ProgressRecords.h"

FIELDS(SevenDayData, signInDay, signInTime, IsReset)
FIELDS(PermitData, id, normalGet, specialGet)
FIELDS(PermitSeason, unlock, point, endTime, adsFree, permitDataList)
FIELDS_AFTER(PermitSeason, PermitDatas, before)
FIELDS(TaskData, taskType, target, times, collectd, iconUrl, desc, point, complete)
FIELDS(DailyTaskDatas, updateTime, taskDataList)
FIELDS(TaskStatus, target, collectd)
FIELDS(WeekTaskData, taskType, times, taskStatusList, iconUrl, desc, point)
FIELDS(WeekTaskDatas, updateTime, weekTaskDataList)
FIELDS(FestivalDatas, HalloTaskCompletelist, halloRewardGetlist, GetRewardTime, LastGetTime, TodayJoinHall,
       joinhallTime, TodayTaskComplete)
FIELDS(ActivityDatas, Times)
FIELDS(MailData, id, confirm)
FIELDS(MailDatas, mailDataList)
FIELDS(SideTaskData, taskid, pass, showani)
FIELDS(SideTaskDatas, taskdatalist)
FIELDS(ExMissionData, id, pass, showani)
FIELDS(ExMissionDatas, exDatalist, FreeCarGet)

void VisitValue(FieldVisitor& visitor, TaskData& data) {
    // Computed from times and target before the visit: 3 of 3 is written as true, 2 of 3 as false.
    // A value read from a save lands in this field too, but IsComplete does not use it.
    data.complete = data.IsComplete();
    visitor.Record(&data, data.Fields());
}
