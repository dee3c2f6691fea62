/*
 * Binds both wheel windows to their panel names, under which they can be opened.
 */
#include "screens/economy/wheels/Register.h"

#include "core/PanelName.h"
#include "screens/economy/wheels/NewSpinPanel.h"
#include "screens/economy/wheels/SpinWindow.h"

void RegisterWheelWindows() {
    RegisterWindow<NewSpinPanel>(PanelName::NewSpinPanel);
    RegisterWindow<SpinWindow>(PanelName::SpinWindow);
}
