/*
 * Registers the settings window under its PanelName, so it can be shown.
 */
#include "screens/frontend/settings/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/settings/SetWindow.h"

void RegisterSettings() { RegisterWindow<SetWindow>(PanelName::SetWindow); }
