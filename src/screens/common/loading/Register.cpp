/*
 * Ties the two loading windows to their panel names, so that either can be asked for by PanelName.
 */
#include "screens/common/loading/Register.h"

#include "core/PanelName.h"
#include "screens/common/loading/ActivityLoadingPanel.h"
#include "screens/common/loading/LoadingPanel.h"

void RegisterLoadingWindows() {
    RegisterWindow<LoadingPanel>(PanelName::LoadingPanel);
    RegisterWindow<ActivityLoadingPanel>(PanelName::ActivityLoadingPanel);
}
