#pragma once

#include "app/ui/PanelAction.h"

#include <string>

struct SugarShopEntity;

// What the shops are opened with.

struct ShopPanelItem {
    int selectIndex = 0; ///< tab
};

struct SugarShopBuyTipWindowItem {
    const SugarShopEntity* entity = nullptr;
};

struct PvpShopBuyTipWindowItem {
    std::string infoStr{}, itemStr{};
    PanelAction yesAction{};
    std::string code{}; ///< of the goods: the facts of a weapon are told
};
