/*
 * Registers the component types of the gamble under the names that content uses, so renaming a
 * string here cuts off content with the old name.
 */
#include "gameplay/side/gamble/Register.h"

#include "gameplay/side/gamble/GambleBase.h"
#include "gameplay/side/gamble/GambleCtrl.h"
#include "gameplay/side/gamble/GambleSpawn.h"
#include "gameplay/side/gamble/PaintedNumber.h"

void RegisterBoards() {
    RegisterComponent<GambleCtrl>("GambleCtrl");
    RegisterComponent<GambleSpawn>("GambleSpawn");
    RegisterComponent<GambleBase>("GambleBase");
    RegisterComponent<PaintedNumber>("PaintedNumber");
}
