/*
 * Offers one weapon for fewer diamonds and shows its name, figures and model. DoShowAnimation sets
 * weaponID_ and priceNew_, and Buy passes on these same two, so the price paid is the one that was
 * shown. Quitting, a successful purchase and a weapon without an offer all end in EndOffer, which
 * leaves word with TargetCtrl before the panel goes.
 */
#include "screens/arsenal/offers/WeaponWindow.h"

#include "gameplay/side/range/TargetCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/common/purse/Price.h"

FIELDS(WeaponWindow, btn_close, btn_buy, price, text_title, text_facts, text_price, close)

int WeaponWindow::PriceOf(const std::string& weaponID) {
    const WeaponManager::Weapon weapon = WeaponManager::Instance()->GetWeaponData(weaponID);
    if (!weapon || weapon->IsUnlock())
        return 0;
    // Whole numbers round down: 99 diamonds give 6930 / 100 = 69. The library's own price caps the
    // result, so the offer never asks for more diamonds than the library does.
    return std::min(weapon->GetUnlockPrice().diamond * 70 / 100, LibraryPrice(*weapon).diamond);
}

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
    priceNew_ = PriceOf(weaponID_);
    // Zero also covers an unknown weapon, so past this line the weapon data may be dereferenced.
    if (priceNew_ == 0)
        return EndOffer();
    text_title->SetText(WeaponManager::GetWeaponName(weaponID_));
    text_facts->SetText(SayFigures(*WeaponManager::Instance()->GetWeaponData(weaponID_)));
    // The full price, to be read against the reduced one below.
    text_price->SetText(WeaponManager::Instance()->GetWeaponData(weaponID_)->GetUnlockPrice().diamond);
    ShowPrice(*price, ItemType::Diamond, priceNew_);
    if (WeaponDisplay::HasInstance())
        WeaponDisplay::Instance()->Show(weaponID_, 0);
}

void WeaponWindow::OnDisabled() {
    if (WeaponDisplay* stage = WeaponDisplay::HasInstance() ? WeaponDisplay::Instance() : nullptr)
        stage->Hide();
}

void WeaponWindow::Buy() {
    // A failed purchase leaves the window open, with the same weapon and price.
    if (WeaponPurchase{.weaponID = weaponID_, .price = priceNew_}.Make())
        EndOffer();
    else
        UndoDecision();
}

void WeaponWindow::EndOffer() {
    if (TargetCtrl::Instance)
        TargetCtrl::Instance->weaponWindowClosed = true;
    DestoryCurPanel();
}
