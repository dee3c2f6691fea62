#pragma once

#include "engine/world/Component.h"

class NpcController;

/// Who lives so near to whom this script leads; with a way ahead, none who stands behind him.
const NpcController* SomebodyWithin(const Component& script, float metres, glm::vec3 ahead = glm::vec3(0));

/// Each frame a little, until he stands clear of whoever has stopped at the same place.
void StepAside(const Component& script);
