#include "screens/agent/Register.h"

#include "screens/agent/AgentSuccessWindow.h"

void RegisterAgentWindows() { RegisterWindow<AgentSuccessWindow>(PanelName::AgentSuccessWindow); }
