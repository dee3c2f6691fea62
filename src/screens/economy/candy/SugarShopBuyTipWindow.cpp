/*
 * Asks for a yes before one purchase in the candy shop. DoShowAnimation takes the entry from the
 * payload and reads its price once; btn_yes passes that same price to Buy, so the sum shown and
 * the sum charged cannot differ. After the purchase the window closes or, for an entry with
 * RewardType set, goes on to the choice of a piece.
 */
#include "screens/economy/candy/SugarShopBuyTipWindow.h"

#include "app/ui/Texts.h"
#include "app/ui/payloads/Shops.h"
#include "data/rows/Economy.h"
#include "rules/economy/shop/SugarShopMgr.h"
#include "screens/arsenal/showing/WeaponStats.h"

FIELDS(SugarShopBuyTipWindow, gloader_item, text_info, text_item, text_facts, goods, btn_yes, btn_no, close)

void SugarShopBuyTipWindow::OnAddEvent() { OnClick(btn_no, &SugarShopBuyTipWindow::Close, UISound::Cancel); }

void SugarShopBuyTipWindow::DoShowAnimation() {
    const SugarShopEntity* entry = PayloadOrDefault<SugarShopBuyTipWindowItem>().entity;
    if (!entry)
        return CloseForLackOfPayload();
    const int price = SugarShopMgr::Instance()->GetDataPrice(*entry);
    gloader_item->SetIcon(entry->rewardUrl);
    text_item->SetText(SugarShopMgr::GetTitleDesc(*entry));
    const std::string facts = SayFacts(entry->rewardCode);
    text_facts->SetText(facts);
    goods->Turn(facts.empty() ? "things" : "weapon");
    text_info->SetText(Texts::Say("popup_candy_desc", {std::to_string(price)}));
    OnDecision(btn_yes, [this, entry, price] { Buy(*entry, price); });
}

void SugarShopBuyTipWindow::Buy(const SugarShopEntity& entry, int price) {
    // A refused purchase leaves the window open.
    if (!SugarShopMgr::Instance()->Buy(entry, price))
        return UndoDecision();
    if (!entry.RewardType)
        return Close();
    // The window goes without the transition that Close plays, and only then is the choice asked
    // for.
    DestoryCurPanel();
    SugarShopMgr::AskForChoice(entry);
}

void SugarShopBuyTipWindow::Close() { HideAfter(close, &SugarShopBuyTipWindow::DestoryCurPanel); }
