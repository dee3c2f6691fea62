/*
 * Asks whether to buy what the payload offers. The facts text also decides the page: empty means
 * things, otherwise weapon. Either answer goes through Close, and yes then runs yesAction.
 */
#include "screens/pvp/PvpShopBuyTipWindow.h"

#include "app/ui/payloads/Shops.h"
#include "engine/ui/Root.h"
#include "screens/arsenal/showing/WeaponStats.h"

FIELDS(PvpShopBuyTipWindow, text_info, text_item, text_facts, goods, hand, answers, btn_no, btn_yes, close)

void PvpShopBuyTipWindow::OnAddEvent() { OnClick(btn_no, &PvpShopBuyTipWindow::Close, UISound::Cancel); }

void PvpShopBuyTipWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto offer = PayloadOrDefault<PvpShopBuyTipWindowItem>();
    text_info->SetText(offer.infoStr);
    text_item->SetText(offer.itemStr);
    const std::string facts = SayFacts(offer.code);
    text_facts->SetText(facts);
    goods->Turn(facts.empty() ? "things" : "weapon");
    KeepFromHand();
    // offer is captured by value because the click comes after this method has returned.
    OnDecision(btn_yes, [this, offer] {
        Close(); // the answer may lead to the next question
        if (offer.yesAction)
            offer.yesAction();
    });
}

/// Who presses on may not have seen the question.
void PvpShopBuyTipWindow::KeepFromHand() {
    constexpr float wanders = 32;
    hand->Turn("away");
    const auto& click = ui::Root::Current().UnderWay();
    const ui::Rect place = answers->InRoot();
    // Only the height counts: with answers from 400 to 460, a click between 368 and 492 turns hand
    // to near.
    if (click && click->place.y > place.at.y - wanders &&
        click->place.y < place.at.y + place.size.y + wanders)
        hand->Turn("near");
}

void PvpShopBuyTipWindow::Close() { HideAfter(close, &PvpShopBuyTipWindow::DestoryCurPanel); }
