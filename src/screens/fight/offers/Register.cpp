/*
 * Ties each of the two window classes to the panel name under which it is registered.
 */
#include "screens/fight/offers/Register.h"

#include "core/PanelName.h"
#include "screens/fight/offers/ActivityWeaponWindow.h"
#include "screens/fight/offers/RandomAttWindow.h"

void RegisterCardWindows() {
    RegisterWindow<ActivityWeaponWindow>(PanelName::ActivityWeaponWindow);
    RegisterWindow<RandomAttWindow>(PanelName::RandomAttWindow);
}
