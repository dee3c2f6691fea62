#include "rules/side/Register.h"

#include "rules/side/GambleManager.h"

void RegisterSideRules() { RegisterComponent<GambleManager>("GambleManager"); }
