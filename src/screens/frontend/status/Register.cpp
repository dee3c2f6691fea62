/*
 * Ties the counter class to its UI component, and the bar to its panel name.
 */
#include "screens/frontend/status/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/status/ZhuangtaiWindow.h"

void RegisterStatusBar() {
    ui::RegisterClass<PurseCounter>("Common/PurseCounter");
    RegisterWindow<ZhuangtaiWindow>(PanelName::ZhuangtaiWindow);
}
