#pragma once

#include "rules/side/GambleManager.h"

inline GambleManager& GambleRules() { return *GambleManager::Instance(); }

/// Loads the booth, where the run begins or goes on.
void EnterGamble();
bool IsInGambleScene();
