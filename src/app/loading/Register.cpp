/*
 * Registers EmptyMission under the name of its class.
 */
#include "app/loading/Register.h"

#include "app/loading/EmptyMission.h"
#include "engine/world/SceneObject.h"

void RegisterLoading() { RegisterComponent<EmptyMission>("EmptyMission"); }
