/*
 * Registers MissionsManager as a component under its name.
 */
#include "rules/progress/Register.h"

#include "rules/progress/MissionsManager.h"

void RegisterProgress() { RegisterComponent<MissionsManager>("MissionsManager"); }
