/*
 * Ties four film offers to their PanelName entries: two for after a mission, one for a shop row
 * and one for a hint.
 */
#include "screens/economy/films/Register.h"

#include "core/PanelName.h"
#include "screens/economy/films/AdsWindows.h"
#include "screens/economy/films/FreeDiamondWindow.h"
#include "screens/economy/films/GPSWindow.h"

void RegisterFilmOffers() {
    RegisterWindow<AdsSugarWindow>(PanelName::AdsSugarWindow);
    RegisterWindow<AdsWindow>(PanelName::AdsWindow);
    RegisterWindow<FreeDiamondWindow>(PanelName::FreeDiamondWindow);
    RegisterWindow<GPSWindow>(PanelName::GPSWindow);
}
