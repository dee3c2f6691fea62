/*
 * Shows the candy shop as shelves of six cells, with states and prices taken from SugarShopMgr.
 * RefreshList fills all cells and the candy count anew on opening, on a change of language and on
 * the RefreshSugarShop notification. A cell's button follows from the state of its entry. A
 * purchase only begins here: Buy checks the candy and hands the entry to CheckRewardTurn. The
 * explanation opens from the candy button, and closes by that button or by the ZhuangtaiHandler
 * notification.
 */
#include "screens/economy/candy/SugarShopPanel.h"

#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/SugarShopMgr.h"
#include "screens/arsenal/gear/EquipmentWindow.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/common/purse/Price.h"

FIELDS(SugarShopPanel, com_shoplist, btn_return, btn_sugarnumber, text_sugernumber, com_sugarshopinfo,
       bg_mask, infoshow, infohide)
FIELDS(SugarShopPanel::Cell, Gloader_icon, Gloader_iconbg, text_buytime, text_title, text_guntier, btn_buy,
       btn_exchange, btn_info, timeslimit, buttontype, filling)

namespace {

constexpr int SugarTint = 5;
constexpr std::size_t Columns = 6;

/// Empty unless the entry is a weapon.
std::string TierOf(const SugarShopEntity& entry) {
    // Only the first reward is looked at, and the test for an empty list must come before
    // goods[0].
    const RewardList goods(entry.rewardCode);
    if (entry.RewardType || goods.empty() || goods[0].getRewardType != GetRewardType::Weapon)
        return "";
    return Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(goods[0].id))});
}

// List, selected id and series all come from SugarShopMgr::SuitPiece, so the preview is the same
// whichever cell asked for it.
void PreviewSuit() {
    const std::string piece = SugarShopMgr::SuitPiece;
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::EquipmentWindow,
        EquipmentWindowItem{.SuitLsit = EquipmentManager::Instance()->GetSuitList(piece),
                            .id = piece,
                            .suit = EquipmentManager::GetEntity(piece)->Series});
}

} // namespace

void SugarShopPanel::OnAddEvent() {
    OnClick(btn_return, &SugarShopPanel::GoBack, UISound::Cancel);
    OnClick(btn_sugarnumber, &SugarShopPanel::ToggleInfo);
    bg_mask->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    Listen(EngineNotifications::RefreshSugarShop, &SugarShopPanel::RefreshList);
    Listen(EngineNotifications::ZhuangtaiHandler, &SugarShopPanel::SugarShopAction);
}

void SugarShopPanel::DoShowAnimation() {
    TintBackground(SugarTint);
    com_sugarshopinfo->SetVisible(false);
    RefreshList();
}

void SugarShopPanel::RefreshList() {
    std::vector<const SugarShopEntity*> entries = SugarShopMgr::Instance()->Shoplist();
    // Rounds up to a multiple of six: 14 entries give (14 + 5) / 6 = 3 shelves, so 18 cells, the
    // last 4 of them null. Twelve stay twelve, and an empty list stays empty.
    entries.resize((entries.size() + Columns - 1) / Columns * Columns); // empty cells fill the last shelf
    com_shoplist.Fill(entries, {this, &SugarShopPanel::ShowCell});
    RefreshCandyChange();
}

void SugarShopPanel::RefreshCandyChange() {
    text_sugernumber->SetText(ItemManager::Instance()->GetItem(ItemType::Candy));
}

void SugarShopPanel::ShowCell(const Cell& cell, const SugarShopEntity* entry) {
    // An empty cell only turns this page; its other parts are left as they were.
    cell.filling->Turn(entry ? 0 : 1);
    if (!entry)
        return;
    const SugarShopMgr& shop = *SugarShopMgr::Instance();
    const std::string left = shop.GetLastTime(*entry);
    cell.Gloader_icon->SetIcon(entry->rewardUrl);
    cell.Gloader_iconbg->SetIcon(entry->rewardUrl);
    cell.text_title->SetText(SugarShopMgr::GetTitleDesc(*entry));
    cell.text_guntier->SetText(TierOf(*entry));
    // Page 1 needs both an entry that can still be bought and a count above zero. The text is set
    // in either case.
    cell.timeslimit->Turn(shop.CanBuy(*entry) && GameUtil::ToInt(left) > 0 ? 1 : 0);
    cell.text_buytime->SetText("×" + left);
    ShowButtons(cell, *entry);
}

void SugarShopPanel::ShowButtons(const Cell& cell, const SugarShopEntity& entry) {
    const SugarShopMgr& shop = *SugarShopMgr::Instance();
    const int price = shop.GetDataPrice(entry);
    // The first match wins: an entry that can be bought shows "buy" even if it is owned, and one
    // whose piece is still to be chosen shows "choose" before "owned". "sold" is what remains.
    cell.buttontype->Turn(shop.CanBuy(entry)         ? "buy"
                          : shop.AwaitsChoice(entry) ? "choose"
                          : shop.IsOwned(entry)      ? "owned"
                                                     : "sold");
    ShowPrice(*cell.btn_buy, ItemType::Candy, price);
    cell.btn_info->SetVisible(entry.RewardType);
    // The handlers keep a reference to the entry, so its row must live as long as the cell can be
    // clicked. The price is the one shown when the cell was filled.
    OnClick(cell.btn_buy, [this, &entry, price] { Buy(entry, price); });
    OnClick(cell.btn_info, [] { PreviewSuit(); });
    cell.btn_exchange->clicked.Set([&entry] { SugarShopMgr::AskForChoice(entry); });
}

void SugarShopPanel::Buy(const SugarShopEntity& entry, int price) {
    if (!ItemManager::Instance()->Lacks(ItemType::Candy, price))
        SugarShopMgr::CheckRewardTurn(entry);
}

// A click while infohide runs does nothing: the explanation is still visible, so the call goes to
// SugarShopAction, which does not start the transition twice.
void SugarShopPanel::ToggleInfo() {
    if (com_sugarshopinfo->IsVisible())
        return SugarShopAction();
    com_sugarshopinfo->SetVisible(true);
    infoshow->Play();
}

// This also runs on a notification, when the explanation may be closed already, hence the test for
// visibility. It is hidden only at the end of infohide.
void SugarShopPanel::SugarShopAction() {
    if (com_sugarshopinfo->IsVisible() && !infohide->IsPlaying())
        infohide->Play({this, [this] { com_sugarshopinfo->SetVisible(false); }});
}
