/*
 * Ties four candy windows to their PanelName entries: the shop, the question before a purchase,
 * the choice of a suit piece and the change of candy into coins.
 */
#include "screens/economy/candy/Register.h"

#include "core/PanelName.h"
#include "screens/economy/candy/EquipChooseWindow.h"
#include "screens/economy/candy/SugarShopBuyTipWindow.h"
#include "screens/economy/candy/SugarShopPanel.h"
#include "screens/economy/candy/SugarSwitchWindow.h"

void RegisterCandyShop() {
    RegisterWindow<EquipChooseWindow>(PanelName::EquipChooseWindow);
    RegisterWindow<SugarShopBuyTipWindow>(PanelName::SugarShopBuyTipWindow);
    RegisterWindow<SugarShopPanel>(PanelName::SugarShopPanel);
    RegisterWindow<SugarSwitchWindow>(PanelName::SugarSwitchWindow);
}
