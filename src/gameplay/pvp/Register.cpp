#include "gameplay/pvp/Register.h"

#include "gameplay/pvp/PvpRealPlayerEquipCtrl.h"

void RegisterPvp() { RegisterComponent<PvpRealPlayerEquipCtrl>("PvpRealPlayerEquipCtrl"); }
