/*
 * Offers diamonds for a film. Both ways out play the closing first: Pay then adds the diamonds and
 * hides the window, while a refusal hides it and raises WeaponWindowPush.
 */
#include "screens/economy/refills/DiamondWindow.h"

#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(DiamondWindow, lab_ads, btn_close, close)

void DiamondWindow::OnAddEvent() {
    lab_ads.Show(ItemType::Diamond, QVSDKManager::Instance()->videoDiamond);
    OnClick(lab_ads.btn_buy,
            [this] { QVSDKManager::Instance()->ShowAdAndVideo(-3, WhileAlive([this] { Pay(); })); });
    const auto decline = [] {
        FairyUIManager::Instance()->HideBuyDiamondWindow();
        EngineNotifications::RaiseWeaponWindowPush(true);
    };
    OnClick(
        btn_close, [this, decline] { HideAfter(close, decline); }, UISound::Cancel);
}

// The diamonds are added inside the callback, so nothing is granted before the closing has ended.
void DiamondWindow::Pay() {
    HideAfter(close, [] {
        ItemManager::Instance()->AddItem(ItemType::Diamond, QVSDKManager::Instance()->videoDiamond, true);
        FairyUIManager::Instance()->HideBuyDiamondWindow();
    });
}
