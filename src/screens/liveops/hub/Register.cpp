/*
 * Ties two panel names to the window classes of the event hub.
 */
#include "screens/liveops/hub/Register.h"

#include "core/PanelName.h"
#include "screens/liveops/hub/ActivityInfoWindow.h"
#include "screens/liveops/hub/ActivityPanel.h"

void RegisterEventHub() {
    RegisterWindow<ActivityPanel>(PanelName::ActivityPanel);
    RegisterWindow<ActivityInfoWindow>(PanelName::ActivityInfoWindow);
}
