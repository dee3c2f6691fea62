/*
 * Pairs each window class of this room with the name by which it is opened; a new window needs its
 * own line here.
 */
#include "screens/arsenal/gear/Register.h"

#include "core/PanelName.h"
#include "screens/arsenal/gear/EquipmentPanel.h"
#include "screens/arsenal/gear/EquipmentUpgradeWinow.h"
#include "screens/arsenal/gear/EquipmentWindow.h"

void RegisterGearWindows() {
    RegisterWindow<EquipmentPanel>(PanelName::EquipmentPanel);
    RegisterWindow<EquipmentUpgradeWinow>(PanelName::EquipmentUpgradeWinow);
    RegisterWindow<EquipmentWindow>(PanelName::EquipmentWindow);
}
