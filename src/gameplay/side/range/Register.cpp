/*
 * Registers the component types of the range under the names content uses.
 */
#include "gameplay/side/range/Register.h"

#include "gameplay/side/range/TargetCtrl.h"

void RegisterTargets() {
    RegisterComponent<TargetBase>("TargetBase");
    RegisterComponent<TargetSpawn>("TargetSpawn");
    RegisterComponent<TargetCtrl>("TargetCtrl");
}
