/*
 * Registers the weapon offer windows under their panel names, among them the discounted weapon and
 * the free trial. The registration has to run before code such as WeaponFreeWindow::Offer opens
 * one of them by name.
 */
#include "screens/arsenal/offers/Register.h"

#include "core/PanelName.h"
#include "screens/arsenal/offers/NewWeaponShow.h"
#include "screens/arsenal/offers/WeaponFreeWindow.h"
#include "screens/arsenal/offers/WeaponTipPanel.h"
#include "screens/arsenal/offers/WeaponWindow.h"
#include "screens/arsenal/offers/WeapontypeWindow.h"

void RegisterWeaponOffers() {
    RegisterWindow<NewWeaponShow>(PanelName::NewWeaponShow);
    RegisterWindow<WeaponFreeWindow>(PanelName::WeaponFreeWindow);
    RegisterWindow<WeaponTipPanel>(PanelName::WeaponTipPanel);
    RegisterWindow<WeaponWindow>(PanelName::WeaponWindow);
    RegisterWindow<WeapontypeWindow>(PanelName::WeapontypeWindow);
}
