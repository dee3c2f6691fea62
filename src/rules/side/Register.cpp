/*
 * Registers the gamble and photo managers as components under their string names.
 */
#include "rules/side/Register.h"

#include "rules/side/GambleManager.h"
#include "rules/side/PhotoMgr.h"

void RegisterSideRules() {
    RegisterComponent<GambleManager>("GambleManager");
    RegisterComponent<PhotoMgr>("PhotoMgr");
}
