/*
 * Gives the terminal its orders for tasks, the pass, the festival and mail. Each one calls the
 * manager concerned, and some then raise a notification so that listeners learn of the change.
 */
#include "core/HouseNews.h"
#include "main/developer/DeveloperAction.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"

DeveloperActions TaskActions() {
    return {
        {"TestTaskEditor", "reports time_Test of the task whose type has the number testTaskType",
         [] {
             // The type and the amount are fields of TaskMgr itself, not of TestNeed.
             TaskMgr& tasks = *TaskMgr::Instance();
             tasks.RegisterTask(tasks.testTaskType, tasks.time_Test);
         }},
        {"AddGamePassPoint", "a level of the pass",
         [] {
             // Points come first and the notification second, so that listeners who read the pass
             // find the new points.
             PermitManager::Instance()->SetPoint(PermitManager::PointsOfLevel);
             EngineNotifications::RaiseBuyGamePassAction();
         }},
        {"SetNowDayReward", "the current day of the week of masks is done",
         [] { FestivalManager::Instance()->SetTaskComplete(); }},
        {"SetNowTimeAdd", "the next day of the week of masks, when the current one is done",
         [] {
             // The same order holds here: the day moves on before the refresh is raised.
             FestivalManager::Instance()->TestAddDay();
             EngineNotifications::RaiseHalloweenRefresh();
         }},
        {"GetMailEditor", "asks the host for the mail", [] { MailMgr::Instance()->GetMailEditor(); }},
        {"SetMailEditor", "has the host delete the mail mailId, for nothing",
         [] { MailMgr::Instance()->SetMailEditor(); }},
    };
}
