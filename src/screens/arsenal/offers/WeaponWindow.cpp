#include "screens/arsenal/offers/WeaponWindow.h"

#include "core/HouseNews.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "screens/common/purse/Price.h"

FIELDS(WeaponWindow, btn_close, btn_buy, price, text_title, text_price, close)

void WeaponWindow::OnAddEvent() {
    OnDecision(
        btn_close,
        [this] {
            close->Play({this, &WeaponWindow::EndOffer});
        },
        UISound::Cancel);
    OnDecision(btn_buy, &WeaponWindow::Buy);
}

void WeaponWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    weaponID_ = PayloadOrDefault<WeaponWindowItem>().weaponID;
    const WeaponManager::Weapon weapon = WeaponManager::Instance()->GetWeaponData(weaponID_);
    const int priceOld = weapon ? weapon->GetUnlockPrice().diamond : 0;
    priceNew_ = static_cast<int>(static_cast<float>(priceOld * 70) * 0.01f);
    if (priceNew_ <= 0 || weapon->IsUnlock())
        return EndOffer();
    text_title->SetText(WeaponManager::GetWeaponName(weaponID_));
    text_price->SetText(priceOld);
    ShowPrice(*price, ItemType::Diamond, priceNew_);
    if (WeaponDisplay::HasInstance())
        WeaponDisplay::Instance()->Show(weaponID_, WeaponManager::MAX_LEVEL);
}

void WeaponWindow::OnDisabled() {
    if (WeaponDisplay* stage = WeaponDisplay::HasInstance() ? WeaponDisplay::Instance() : nullptr)
        stage->Hide();
}

/// With too few diamonds the range's result puts the offer aside, and may bring it back.
void WeaponWindow::Buy() {
    if (WeaponPurchase{.weaponID = weaponID_, .price = priceNew_}.Make())
        return EndOffer();
    UndoDecision();
    EngineNotifications::RaiseWeaponWindowPush(false);
}

void WeaponWindow::EndOffer() {
    if (TargetCtrl::Instance)
        TargetCtrl::Instance->weaponWindowClosed = true;
    DestoryCurPanel();
}
