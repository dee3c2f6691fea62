#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/economy/refills/RefillOffer.h"

/// Tickets for diamonds, one or six.
class TicketWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void Offer(const RefillOffer& card, int tickets, int diamonds);
    void Close();

    RefillOffer lab_item, lab_ticket;
    Ref<ui::Text> text_note; ///< when the next one comes by itself
    Ref<ui::Button> btn_quit;
    Ref<ui::Transition> close;
};
