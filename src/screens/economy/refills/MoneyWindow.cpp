/*
 * Offers coins for a film. The film's callback leads to Pay, which grants the coins and then
 * shares Close with the quit button.
 */
#include "screens/economy/refills/MoneyWindow.h"

#include "app/ui/FairyUIManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(MoneyWindow, lab_ads, btn_close, close)

void MoneyWindow::OnAddEvent() {
    lab_ads.Show(ItemType::Coin, QVSDKManager::Instance()->videoCoin);
    OnClick(lab_ads.btn_buy,
            [this] { QVSDKManager::Instance()->ShowAdAndVideo(-4, WhileAlive([this] { Pay(); })); });
    OnClick(btn_close, &MoneyWindow::Close, UISound::Cancel);
}

// Grants before it closes, so the coins do not wait for the closing animation.
void MoneyWindow::Pay() {
    ItemManager::Instance()->AddItem(ItemType::Coin, QVSDKManager::Instance()->videoCoin, true);
    Close();
}

void MoneyWindow::Close() {
    HideAfter(close, [] { FairyUIManager::Instance()->HideBuyCoinWindow(); });
}
