/*
 * Registers the window manager's component type under its name.
 */
#include "app/ui/Register.h"

#include "app/ui/FairyUIManager.h"

void RegisterUi() { RegisterComponent<FairyUIManager>("FairyUIManager"); }
