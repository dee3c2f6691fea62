/*
 * Registers the range's controller and its drum under their content names.
 */
#include "gameplay/shooting/range/Register.h"

#include "gameplay/shooting/range/Drum.h"
#include "gameplay/shooting/range/RangeCtrl.h"

void RegisterRange() {
    RegisterComponent<RangeCtrl>("RangeCtrl");
    RegisterComponent<Drum>("Drum");
}
