#include "rules/side/Register.h"

void RegisterSideRules() {}
