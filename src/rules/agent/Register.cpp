#include "rules/agent/Register.h"

#include "rules/agent/AgentMgr.h"

void RegisterAgentRules() { RegisterComponent<AgentMgr>("AgentMgr"); }
