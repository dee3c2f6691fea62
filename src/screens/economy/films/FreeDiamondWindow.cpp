/*
 * Offers the goods of one fixed shop row for a film. Name and description are read from the row in
 * OnLanguageChange, and the film's callback leads to Pay, which hides the window and adds the
 * row's reward.
 */
#include "screens/economy/films/FreeDiamondWindow.h"

#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(FreeDiamondWindow, text_title, text_desc, btn_ads, btn_close)

namespace {
// The result is dereferenced, so the shop table must hold this row.
const ShopEntity& OfferedRow() { return *ConfigManager::Instance()->GetShopEntityById("16"); }
} // namespace

void FreeDiamondWindow::OnAddEvent() {
    OnClick(btn_ads, [this] { QVSDKManager::Instance()->ShowAdAndVideo(-3, WhileAlive([this] { Pay(); })); });
    OnClick(btn_close, &FreeDiamondWindow::HideCurPanel, UISound::Cancel);
}

void FreeDiamondWindow::OnLanguageChange() {
    text_title->SetText(TranslateText(OfferedRow().name));
    text_desc->SetText(TranslateText(OfferedRow().desc));
}

void FreeDiamondWindow::Pay() {
    HideCurPanel();
    ItemManager::Instance()->AddAllReward(OfferedRow().code, true);
}
