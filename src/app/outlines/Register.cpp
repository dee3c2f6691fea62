/*
 * Registers the three outline components, the two singletons and the one per object, each under
 * its class name.
 */
#include "app/outlines/Register.h"

#include "app/outlines/HighlightingController.h"
#include "app/outlines/HighlightingCtrl.h"
#include "app/outlines/HighlightingMgr.h"

void RegisterOutlines() {
    RegisterComponent<HighlightingController>("HighlightingController");
    RegisterComponent<HighlightingCtrl>("HighlightingCtrl");
    RegisterComponent<HighlightingMgr>("HighlightingMgr");
}
