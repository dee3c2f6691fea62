/*
 * Registers PermitManager as a component under its class name.
 */
#include "rules/liveops/pass/Register.h"

#include "rules/liveops/pass/PermitManager.h"

void RegisterPass() { RegisterComponent<PermitManager>("PermitManager"); }
