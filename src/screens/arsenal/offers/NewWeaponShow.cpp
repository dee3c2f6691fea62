/*
 * Offers one weapon at a reduced diamond price and leads on to the shop or the library.
 * DoShowAnimation checks the offer, works out the price and binds the buy button to it; the model
 * may come later, so BeginEntrance is started from there or from OnFrame. Each way out hides the
 * window, but only Dismiss runs the CloseAction that came with the payload. Handlers that leave
 * the window open call UndoDecision.
 */
#include "screens/arsenal/offers/NewWeaponShow.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/common/dialogs/MissOutWindow.h"
#include "screens/common/purse/Price.h"

#include <cmath>

FIELDS(NewWeaponShow, btn_buy, btn_showweapon, btn_close, price, text_title, text_gunname, text_guntype,
       text_facts, text_offnumber, text_oriprice, gloader_guntier, Ggraph_mode, gunType, close, gunshow)

void NewWeaponShow::OnAddEvent() {
    OnDecision(btn_showweapon, [this] { close->Play({this, &NewWeaponShow::GoToShop}); });
    OnDecision(btn_close, &NewWeaponShow::Close, UISound::Cancel);
}

void NewWeaponShow::DoShowAnimation() {
    item_ = PayloadOrDefault<NewWeaponShowItem>();
    const WeaponManager::Weapon weapon = WeaponManager::Instance()->GetWeaponData(item_.WeaponId);
    // Besides closing a pointless offer, this guarantees that full is above 0 in the division
    // below.
    if (!weapon || weapon->IsUnlock() || weapon->GetUnlockPrice().diamond <= 0)
        return Dismiss();
    gunType->Turn(static_cast<int>(item_.Guntype));
    ShowTexts(*weapon);
    const int full = weapon->GetUnlockPrice().diamond;
    // The payload's offered is the part of the price still to be paid: 0.5 of 25 is 12.5, which
    // becomes 12.
    const auto offered =
        static_cast<int>(std::nearbyint(item_.offered * static_cast<float>(full))); // halves to even
    // The library may sell the weapon for less today, and the offer must not ask for more than
    // that. With a full price of 200 and 0.7 offered it is 140; if today's price is 120, 120 is
    // asked, the share becomes 0.6 and the label says "-40%".
    const int today = LibraryPrice(*weapon).diamond, asked = std::min(offered, today);
    const float share =
        today < offered ? static_cast<float>(today) / static_cast<float>(full) : item_.offered;
    text_offnumber->SetText("-" + std::to_string(std::lround((1 - share) * 100)) + "%");
    text_oriprice->SetText(full);
    ShowPrice(*price, ItemType::Diamond, asked);
    // Bound at each show and not in OnAddEvent, because the price is known only now. Capturing it
    // makes sure that the player pays the number he was shown.
    OnDecision(btn_buy, [this, asked] { Buy(asked); });
    // When the model isn't there yet, OnFrame starts the entrance on its arrival.
    if (Ggraph_mode.Show(weapon->id))
        BeginEntrance();
}

namespace {

/// For what a weapon is made. One of the winter festival serves no kind of mission, and its own text says so.
std::string UseOf(const std::string& weapon) {
    switch (WeaponManager::GetWeaponClassify(weapon)) {
    case WeaponClassify::Sniper: return "weaponshow_guntype_2";
    case WeaponClassify::Sling: return "weaponshow_guntype_4";
    case WeaponClassify::Christmas: return "weapon_" + weapon + "_desc";
    default: return "weaponshow_guntype_3";
    }
}

} // namespace

void NewWeaponShow::ShowTexts(const WeaponData& weapon) {
    text_gunname->SetText(weapon.weaponEntity->name);
    gloader_guntier.Show(*weapon.weaponEntity);
    // Levels up to 4 get the first title, 5 and above the second.
    text_title->SetTextId(weapon.GetLevel() > 4 ? "weaponshow_desc2" : "weaponshow_desc1");
    text_guntype->SetTextId(UseOf(weapon.id));
    text_facts->SetText(SayFigures(weapon));
    // The label and the icon rest on the same question as GoToShop, so the button names the place
    // to which it leads.
    btn_showweapon->SetTextId(IsInShop() ? "newbtn_getit" : "home_weapons");
    btn_showweapon->SetIcon(IsInShop() ? "shop" : "rifle");
}

void NewWeaponShow::TestChangeWeapon(const std::string& weaponID) {
    // Leaves item_ alone, so the texts, the price and the purchase still belong to the weapon on
    // offer.
    if (Ggraph_mode.Show(weaponID))
        BeginEntrance();
}

void NewWeaponShow::OnFrame() {
    if (Ggraph_mode.HasArrived())
        BeginEntrance();
}

void NewWeaponShow::BeginEntrance() {
    // Needs a model, so it may be called only after Show or HasArrived has returned true. The
    // angle is set before the transition because Swing later starts from the same one; otherwise
    // the model would jump.
    Ggraph_mode.Model()->place.SetLocalAngles(TweenAnimationManager::Instance()->WeaponEulerAngle);
    gunshow->Play({this, [this] {
                       const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
                       Ggraph_mode.Swing(feel.WeaponEulerAngle, feel.EndEulerAngle, feel.rotateTime);
                   }});
}

/// A rifle comes into his hands; what only some missions ask for would be in the way there.
void NewWeaponShow::Buy(int diamonds) {
    const bool isRifle = WeaponManager::GetWeaponType(item_.WeaponId) == WeaponType::Sniper;
    // When the purchase doesn't go through, the window stays open and the decision is taken back,
    // so that the player can choose again.
    if (WeaponPurchase{.weaponID = item_.WeaponId, .price = diamonds, .equips = isRifle, .isLogged = false}
            .Make())
        HideCurPanel();
    else
        UndoDecision();
}

/// That sells one weapon a day; all others stand in the library.
bool NewWeaponShow::IsInShop() const { return item_.WeaponId == WeaponManager::Instance()->pushWeaponID; }

void NewWeaponShow::GoToShop() {
    HideCurPanel();
    FairyUIManager& windows = *FairyUIManager::Instance();
    if (IsInShop())
        return windows.GoTo(PanelName::ArsenalPanel, TiaoZhuanType::HomeToWeapon);
    // The payload carries type and id, so the library opens the right list and focuses on this
    // weapon.
    windows.GoTo(PanelName::WuqikuPanel, TiaoZhuanType::HomeToWeapon,
                 WuqiKuWindowItem{WeaponManager::GetWeaponType(item_.WeaponId), item_.WeaponId});
}

/// A chapter's offer does not come again, so it asks once more.
void NewWeaponShow::Close() {
    // The daily offer goes straight to Dismiss once the transition has ended. For the others this
    // window stays behind the question and passes on its own name, by which the dialog can refer
    // to it.
    if (item_.Guntype == WeaponShowGunType::Daily)
        return close->Play({this, &NewWeaponShow::Dismiss});
    UndoDecision();
    FairyUIManager::Instance()->ShowPanelNew(PanelName::MissOutWindow, MissOutWindowItem{.panel = OwnName()});
}

void NewWeaponShow::Dismiss() {
    HideCurPanel();
    // The action is taken out of item_ before it runs, so a second Dismiss can't run it again,
    // even one that the action itself sets off.
    if (const PanelAction then = std::exchange(item_.CloseAction, {}))
        then();
}
