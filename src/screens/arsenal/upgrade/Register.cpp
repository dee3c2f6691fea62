/*
 * Ties the windows for upgrading a weapon to their panel names, so that other code can open them
 * by name, as PartOffers does, without knowing how they are made.
 */
#include "screens/arsenal/upgrade/Register.h"

#include "core/PanelName.h"
#include "screens/arsenal/upgrade/PartAdsWindow.h"
#include "screens/arsenal/upgrade/PartUpWindow.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"
#include "screens/arsenal/upgrade/UpDiscountWindow.h"

void RegisterWeaponUpgrade() {
    RegisterWindow<PartAdsWindow>(PanelName::PartAdsWindow);
    RegisterWindow<PartUpWindow>(PanelName::PartUpWindow);
    RegisterWindow<ShengjiPanel>(PanelName::ShengjiPanel);
    RegisterWindow<UpDiscountWindow>(PanelName::UpDiscountWindow);
}
