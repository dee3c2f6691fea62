/*
 * Makes the match components known to the engine by name, and lists the fields of BornPoint.
 * PvpVirtualPlayerCtrl is not registered, as it is abstract and only its subclasses can be made.
 */
#include "gameplay/pvp/Register.h"

#include "gameplay/pvp/BornPoint.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "gameplay/pvp/PvpMultiVirtualPlayerCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpRealPlayerEquipCtrl.h"
#include "gameplay/pvp/PvpSoloCtrl.h"
#include "gameplay/pvp/PvpSoloVirtualPlayerCtrl.h"
#include "gameplay/pvp/PvpVirtualPlayerEquipCtrl.h"

// How far to each side somebody at this point may turn; the duel's opponent copies both in Play.
FIELDS(BornPoint, eulerAnglesLeft, eulerAnglesRight)

void RegisterPvp() {
    RegisterComponent<BornPoint>("BornPoint");
    RegisterComponent<PvpMultiCtrl>("PvpMultiCtrl");
    RegisterComponent<PvpMultiVirtualPlayerCtrl>("PvpMultiVirtualPlayerCtrl");
    RegisterComponent<PvpPlayerCtrl>("PvpPlayerCtrl");
    RegisterComponent<PvpRealPlayerEquipCtrl>("PvpRealPlayerEquipCtrl");
    RegisterComponent<PvpSoloCtrl>("PvpSoloCtrl");
    RegisterComponent<PvpSoloVirtualPlayerCtrl>("PvpSoloVirtualPlayerCtrl");
    RegisterComponent<PvpVirtualPlayerEquipCtrl>("PvpVirtualPlayerEquipCtrl");
}
