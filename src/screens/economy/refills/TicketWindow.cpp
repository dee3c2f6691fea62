/*
 * Sells tickets for diamonds on two cards and shows in every frame when the next free one comes.
 * Both cards go through Offer, which fills the card and binds its purchase.
 */
#include "screens/economy/refills/TicketWindow.h"

#include "rules/economy/ItemManager.h"
#include "rules/economy/RefillTimer.h"

FIELDS(TicketWindow, lab_item, lab_ticket, text_note, btn_quit, close)

void TicketWindow::OnAddEvent() {
    Offer(lab_item, 1, 10);
    // Six tickets cost 50 diamonds, 10 less than six single ones.
    Offer(lab_ticket, 6, 50);
    OnClick(btn_quit, &TicketWindow::Close, UISound::Cancel);
}

void TicketWindow::OnFrame() { text_note->SetText(TicketManager::Instance()->SayNextTime("ticket_back")); }

void TicketWindow::Offer(const RefillOffer& card, int tickets, int diamonds) {
    card.Show(ItemType::Ticket, tickets, diamonds);
    OnClick(card.btn_buy, [this, tickets, diamonds] {
        ItemManager& items = *ItemManager::Instance();
        const auto grant = [&] { items.AddAllReward({GetRewardItem::Of(ItemType::Ticket, tickets)}, true); };
        // Closes only after a purchase; when Cost refuses, the offers stay open.
        if (items.Cost(ItemType::Diamond, diamonds, grant, {}, CostType::None,
                       {ItemManager::GetItemTypeString(tickets, NameOf(ItemType::Ticket), false)}))
            Close();
    });
}

void TicketWindow::Close() { HideAfter(close, &TicketWindow::DestoryCurPanel); }
