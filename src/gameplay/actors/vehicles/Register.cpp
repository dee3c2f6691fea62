/*
 * Enters the vehicle components in the engine's registry under strings equal to their class names;
 * content finds a type by that string, so renaming one here breaks the content that still uses the
 * old name.
 */
#include "gameplay/actors/vehicles/Register.h"

#include "engine/world/ComponentType.h"
#include "gameplay/actors/vehicles/VehicleCollider.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"

void RegisterVehicles() {
    RegisterComponent<VehicleAttackTrigger>("VehicleAttackTrigger");
    RegisterComponent<VehicleCollider>("VehicleCollider");
    RegisterComponent<VehicleController>("VehicleController");
    RegisterComponent<VehicleModelController>("VehicleModelController");
    RegisterComponent<VehicleUnrelateTrigger>("VehicleUnrelateTrigger");
}
