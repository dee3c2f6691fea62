/*
 * Supplies payloads for the shop's tabs, for two windows about a candy shop entry, and for the
 * energy and hint offers. Tabs are chosen by number and entries by id, while the two offers leave
 * a default value in the shared FairyUIManager.
 */
#include "Opening.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"

namespace {

SugarShopBuyTipWindowItem CandyEntry(std::string_view id) {
    return {ConfigManager::Instance()->lstSugarShopEntity.Find(id)};
}

const Opening packs(PanelName::ShopPanel, "packs", [] { return ShopPanelItem{1}; });
const Opening diamondTab(PanelName::ShopPanel, "diamonds", [] { return ShopPanelItem{2}; });
const Opening coinTab(PanelName::ShopPanel, "coins", [] { return ShopPanelItem{3}; });
const Opening candyQuestion(PanelName::SugarShopBuyTipWindow, "", [] { return CandyEntry("3"); });
const Opening suitChoice(PanelName::EquipChooseWindow, "", [] { return CandyEntry("1"); });

// These two find what they ask in the manager.
const Opening energyOffer(PanelName::PowerWindow, "",
                          [] { return FairyUIManager::Instance()->buyPowerAction.emplace(); });
// The lambda returns by value, so what it hands on is a copy; the emplaced item itself stays in
// the manager.
const Opening hintOffer(PanelName::GPSWindow, "",
                        [] { return FairyUIManager::Instance()->tipItem.emplace(); });

} // namespace
