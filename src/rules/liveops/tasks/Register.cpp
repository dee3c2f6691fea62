/*
 * Registers the daily and weekly task managers under their class names.
 */
#include "rules/liveops/tasks/Register.h"

#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"

void RegisterTasks() {
    RegisterComponent<TaskMgr>("TaskMgr");
    RegisterComponent<WeekTaskMgr>("WeekTaskMgr");
}
