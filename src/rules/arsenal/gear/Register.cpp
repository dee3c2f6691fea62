/*
 * Registers the gear manager as a component under its class name.
 */
#include "rules/arsenal/gear/Register.h"

#include "rules/arsenal/gear/EquipmentManager.h"

void RegisterGear() { RegisterComponent<EquipmentManager>("EquipmentManager"); }
