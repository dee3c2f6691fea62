#pragma once

/// Names the scripts that attack and that send in waves.
void RegisterAttacks();
