#include "main/developer/DeveloperAction.h"
#include "rules/liveops/tasks/TaskMgr.h"

DeveloperActions TaskActions() {
    return {
        {"TestTaskEditor", "reports time_Test of the task whose type has the number testTaskType",
         [] {
             TaskMgr& tasks = *TaskMgr::Instance();
             tasks.RegisterTask(tasks.testTaskType, tasks.time_Test);
         }},
    };
}
