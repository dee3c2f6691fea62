#pragma once

#include "engine/world/SceneObject.h"

/// Replaces what hangs on `container` by the weapon as it is shown at home, with the player's parts, on the
/// layer UI. Null, and the container stays empty, when there is no such weapon or its model is not here.
SceneObject* PutHomeWeapon(SceneObject& container, std::string_view id);
