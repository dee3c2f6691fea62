/*
 * Registers the four components of a run under their own class names and lists the field of
 * AgentNodeCtrl, the note for authors.
 */
#include "gameplay/agent/Register.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/agent/AgentCtrl.h"
#include "gameplay/agent/AgentNodeCtrl.h"
#include "gameplay/agent/AgentPlayerCtrl.h"
#include "gameplay/agent/AgentSpawn.h"

FIELDS(AgentNodeCtrl, npcCtrlList)

void RegisterAgent() {
    RegisterComponent<AgentCtrl>("AgentCtrl");
    RegisterComponent<AgentNodeCtrl>("AgentNodeCtrl");
    RegisterComponent<AgentPlayerCtrl>("AgentPlayerCtrl");
    RegisterComponent<AgentSpawn>("AgentSpawn");
}
