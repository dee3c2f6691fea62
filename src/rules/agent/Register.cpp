/*
 * Registers the two managers of agent runs under their component names.
 */
#include "rules/agent/Register.h"

#include "rules/agent/ActivityManager.h"
#include "rules/agent/AgentMgr.h"

void RegisterAgentRules() {
    RegisterComponent<ActivityManager>("ActivityManager");
    RegisterComponent<AgentMgr>("AgentMgr");
}
