/*
 * Offers the weapon of the day and leads to the two classes of the library. The id kept in
 * dailyWeapon_ at each show decides the offer, the mark on its class and the model, so they all
 * speak of the same weapon. A purchase redraws the offer and the classes but leaves the model
 * standing. The model may come at once or some frames later, and both ways end in ModelStands.
 */
#include "screens/arsenal/library/ArsenalPanel.h"

#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/common/purse/Price.h"

FIELDS(ArsenalPanel, btn_return, btn_coinCost, btn_diamCost, btn_detail, coinPrice, diamPrice, lab_dis,
       graph_hudtouch, text_type, text_level, text_weapon, Ggraph_Effect, graph_weapon, list_type, offer)
FIELDS(ArsenalPanel::ClassCell, icon, img_lock, lab_off, badge)

void ArsenalPanel::OnAddEvent() {
    OnClick(btn_return, &ArsenalPanel::GoBack, UISound::Cancel);
    OnClick(btn_detail, [this] {
        OpenLibrary(TiaoZhuanType::ArsenalToWeapon, WeaponManager::GetWeaponType(dailyWeapon_));
    });
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
}

void ArsenalPanel::DoShowAnimation() {
    // Copied before anything is drawn, so a new weapon of the day that arrives while the panel is
    // open waits for the next show.
    dailyWeapon_ = WeaponManager::Instance()->pushWeaponID;
    FairyUIBase::DoShowAnimation();
    ShowClasses();
    CreateModel();
}

void ArsenalPanel::ShowClasses() {
    list_type.Fill(std::array{WeaponType::Sniper, WeaponType::Special}, {this, &ArsenalPanel::ShowClass});
}

void ArsenalPanel::ShowClass(const ClassCell& cell, WeaponType type) {
    const bool isSpecial = type == WeaponType::Special;
    // Special weapons open with the first success in this mission; snipers are open from the
    // start.
    const bool isLocked =
        isSpecial && VariousTimesManager::Instance()->GetMissionSuccessTimes("Main_01_06") == 0;
    cell.self->SetTextId(isSpecial ? "special_title" : "sniper_title");
    // The second weapon lends its icon to the class, so a class needs at least two weapons.
    cell.icon->SetIcon(WuqikuPanel::WeaponsOf(type).at(1)->GetIcon());
    cell.self->SetGreyed(isLocked);
    cell.img_lock->SetVisible(isLocked);
    // One owned weapon with a ready part is enough for the badge.
    cell.badge->SetVisible(
        std::ranges::any_of(WuqikuPanel::WeaponsOf(type), [](const WeaponManager::Weapon& weapon) {
            return weapon->IsUnlock() && HasReadyPart(*weapon, TimeMgr::Instance()->NowTime());
        }));
    const WeaponManager::Weapon offered = WeaponManager::Instance()->GetWeaponData(dailyWeapon_);
    // The null test comes first, because the id may match no weapon. An owned weapon is no longer
    // on offer, so its class loses the mark.
    cell.lab_off->SetVisible(offered && !offered->IsUnlock() &&
                             WeaponManager::GetWeaponType(dailyWeapon_) == type);
    // The lock is captured as it was drawn, so a class that opens later needs ShowClasses to run
    // again.
    OnClick(cell.self, [this, type, isLocked] {
        if (isLocked)
            ShowTip(TranslateText("Itword_rpg"));
        else
            OpenLibrary(TiaoZhuanType::HomeToWeapon, type);
    });
}

// --- The offer

void ArsenalPanel::UpdateWeapon() {
    const WeaponManager::Weapon weapon = WeaponManager::Instance()->GetWeaponData(dailyWeapon_);
    // Without a weapon the offer turns to its empty page, and the texts below are not touched.
    if (!weapon)
        return offer->Turn("none");
    const bool isSpecial = WeaponManager::GetWeaponType(weapon->id) == WeaponType::Special;
    text_type->SetTextId(isSpecial ? "arsenalclass_rpg" : "arsenalclass_sniper");
    text_level->SetText(TranslateText("popup_warn_level") + std::to_string(weapon->GetLevel()));
    text_weapon->SetText(WeaponManager::GetWeaponName(weapon->id));
    if (weapon->IsUnlock())
        offer->Turn("owned");
    else
        ShowOffer(*weapon);
}

void ArsenalPanel::ShowOffer(const WeaponData& weapon) {
    const auto [coin, diamond] = weapon.GetUnlockPrice();
    // The full price chooses the currency for the whole offer. With 5000 coins and 0 diamonds it
    // sells for coins; with 0 coins and 300 diamonds, for diamonds. If both were set, coins would
    // win.
    const bool isForCoins = coin != 0;
    const int full = isForCoins ? coin : diamond;
    const auto [coinsToday, diamondsToday] = LibraryPrice(weapon);
    // Currency and amount follow the same choice, so today's price cannot be paired with the wrong
    // purse.
    const WeaponPurchase purchase{weapon.id, isForCoins ? ItemType::Coin : ItemType::Diamond,
                                  isForCoins ? coinsToday : diamondsToday};
    offer->Turn(isForCoins ? "coins" : "diamonds");
    lab_dis->SetText(full);
    ShowPrice(*(isForCoins ? coinPrice : diamPrice), purchase.currency, purchase.price);
    // The purchase is copied into the handler, so the player is charged the price that was shown
    // to him.
    OnClick(isForCoins ? btn_coinCost : btn_diamCost, [this, purchase] {
        if (!purchase.Make())
            return;
        // After a purchase the offer turns to "owned", and the classes are drawn again to drop the
        // mark and bring the badge up to date.
        UpdateWeapon();
        ShowClasses();
    });
}

// --- Its model

void ArsenalPanel::CreateModel() {
    if (!TestNeed::Instance()->loadModel || !WeaponManager::Instance()->CheckWeaponExsist(dailyWeapon_))
        return;
    // Hidden until the model stands, so the effect does not play around an empty place.
    Ggraph_Effect->SetVisible(false);
    // When Show returns false the model is still on its way, and OnFrame finishes the work once it
    // has arrived.
    if (graph_weapon.Show(dailyWeapon_))
        ModelStands();
}

void ArsenalPanel::OnFrame() {
    if (graph_weapon.HasArrived())
        ModelStands();
}

void ArsenalPanel::ModelStands() {
    graph_weapon.Swing({-5, 130, 0}, {-5, 90, 0}, 13);
    HoldEffect(*Ggraph_Effect, "particles/UI/WuQI");
    Ggraph_Effect->SetVisible(true);
}
