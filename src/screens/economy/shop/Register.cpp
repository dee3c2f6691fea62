/*
 * Ties both entry layouts of the shop to ShopListItem, and the shop panel to its name.
 */
#include "screens/economy/shop/Register.h"

#include "core/PanelName.h"
#include "screens/economy/shop/ShopListItem.h"
#include "screens/economy/shop/ShopPanel.h"

void RegisterShopWindow() {
    ui::RegisterClass<ShopListItem>("UI/shopListItem");
    ui::RegisterClass<ShopListItem>("UI/shopListItem2");
    RegisterWindow<ShopPanel>(PanelName::ShopPanel);
}
