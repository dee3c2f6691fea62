#include "screens/pvp/PvpShopBuyTipWindow.h"

#include "app/ui/payloads/Shops.h"
#include "screens/arsenal/showing/WeaponStats.h"

FIELDS(PvpShopBuyTipWindow, text_info, text_item, text_facts, goods, btn_no, btn_yes, close)

void PvpShopBuyTipWindow::OnAddEvent() { OnClick(btn_no, &PvpShopBuyTipWindow::Close, UISound::Cancel); }

void PvpShopBuyTipWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto offer = PayloadOrDefault<PvpShopBuyTipWindowItem>();
    text_info->SetText(offer.infoStr);
    text_item->SetText(offer.itemStr);
    const std::string facts = SayFacts(offer.code);
    text_facts->SetText(facts);
    goods->Turn(facts.empty() ? "things" : "weapon");
    OnDecision(btn_yes, [this, offer] {
        if (offer.yesAction)
            offer.yesAction();
        Close();
    });
}

void PvpShopBuyTipWindow::Close() { HideAfter(close, &PvpShopBuyTipWindow::DestoryCurPanel); }
