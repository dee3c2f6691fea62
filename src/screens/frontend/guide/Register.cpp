/*
 * Ties the three guide windows to their panel names, so that a caller can open them without
 * knowing their classes.
 */
#include "screens/frontend/guide/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/guide/GameTipPlusWindow.h"
#include "screens/frontend/guide/GameTipWindow.h"
#include "screens/frontend/guide/GuidPanel.h"

void RegisterGuide() {
    RegisterWindow<GuidPanel>(PanelName::GuidPanel);
    RegisterWindow<GameTipWindow>(PanelName::GameTipWindow);
    RegisterWindow<GameTipPlusWindow>(PanelName::GameTipPlusWindow);
}
