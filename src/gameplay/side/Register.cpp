#include "gameplay/side/Register.h"

#include "gameplay/side/GambleBase.h"
#include "gameplay/side/GambleCtrl.h"
#include "gameplay/side/GambleSpawn.h"
#include "gameplay/side/PaintedNumber.h"

void RegisterSideModes() {
    RegisterComponent<GambleCtrl>("GambleCtrl");
    RegisterComponent<GambleSpawn>("GambleSpawn");
    RegisterComponent<GambleBase>("GambleBase");
    RegisterComponent<PaintedNumber>("PaintedNumber");
}
