#pragma once

#include "engine/physics/Ragdoll.h"

/// Lets somebody pass through what goes through him, as the leg of a bench through his shin, or a wall
/// through his knee: it would throw him about. What alone bears him goes on bearing him.
void Untangle(physics::Ragdoll& doll, bool isAboard);
