/*
 * Ties PassLevelBar to its component and GamePassPanel to its panel name.
 */
#include "screens/liveops/pass/Register.h"

#include "core/PanelName.h"
#include "screens/liveops/pass/GamePassPanel.h"

void RegisterPassWindow() {
    ui::RegisterClass<PassLevelBar>("UI/PassLevelBar");
    RegisterWindow<GamePassPanel>(PanelName::GamePassPanel);
}
