#include "core/EngineNotifications.h"
#include "main/developer/DeveloperAction.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"

DeveloperActions TaskActions() {
    return {
        {"TestTaskEditor", "reports time_Test of the task whose type has the number testTaskType",
         [] {
             TaskMgr& tasks = *TaskMgr::Instance();
             tasks.RegisterTask(tasks.testTaskType, tasks.time_Test);
         }},
        {"AddGamePassPoint", "a level of the pass",
         [] {
             PermitManager::Instance()->SetPoint(PermitManager::PointsOfLevel);
             EngineNotifications::RaiseBuyGamePassAction();
         }},
        {"GetMailEditor", "asks the host for the mail", [] { MailMgr::Instance()->GetMailEditor(); }},
        {"SetMailEditor", "has the host delete the mail mailId, for nothing",
         [] { MailMgr::Instance()->SetMailEditor(); }},
    };
}
