/*
 * Registers PvpMgr as a component under its own name.
 */
#include "rules/pvp/Register.h"

#include "rules/pvp/PvpMgr.h"

void RegisterPvpRules() { RegisterComponent<PvpMgr>("PvpMgr"); }
