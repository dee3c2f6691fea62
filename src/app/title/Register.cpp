/*
 * Ties the window class StartPanel to the PanelName of the same name.
 */
#include "app/title/Register.h"

#include "app/title/StartPanel.h"

void RegisterTitle() { RegisterWindow<StartPanel>(PanelName::StartPanel); }
