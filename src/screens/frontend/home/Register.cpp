/*
 * Ties the hub to its panel name, so it can be opened by it.
 */
#include "screens/frontend/home/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/home/HomePanel.h"

void RegisterHome() { RegisterWindow<HomePanel>(PanelName::HomePanel); }
