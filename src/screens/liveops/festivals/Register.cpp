/*
 * Ties each of the two festival window classes to the PanelName entry that is spelled like the
 * class.
 */
#include "screens/liveops/festivals/Register.h"

#include "core/PanelName.h"
#include "screens/liveops/festivals/ChrisCharacterWindow.h"
#include "screens/liveops/festivals/HalloweenSignWindow.h"

void RegisterFestivalWindows() {
    RegisterWindow<HalloweenSignWindow>(PanelName::HalloweenSignWindow);
    RegisterWindow<ChrisCharacterWindow>(PanelName::ChrisCharacterWindow);
}
