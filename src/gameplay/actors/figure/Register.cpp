/*
 * Registers both figure components under the names by which they can be found.
 */
#include "gameplay/actors/figure/Register.h"

#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "gameplay/actors/figure/PlayUICtrl.h"

void RegisterFigure() {
    RegisterComponent<EqimentPlayerCtrl>("EqimentPlayerCtrl");
    RegisterComponent<PlayUICtrl>("PlayUICtrl");
}
