/*
 * Fills an offer card with the picture and amount of an item, and for a paid offer also with its
 * price.
 */
#include "screens/economy/refills/RefillOffer.h"

#include "rules/economy/ItemManager.h"
#include "screens/common/purse/Price.h"

FIELDS(RefillOffer, gloader_item, title, btn_buy, paid)

void RefillOffer::Show(ItemType item, int amount) const {
    gloader_item->SetIcon(ItemManager::GetItemURL(NameOf(item)));
    title->SetText(amount);
}

// Only this form turns the controller; the film form leaves the card's page as it is.
void RefillOffer::Show(ItemType item, int amount, int diamonds) const {
    Show(item, amount);
    paid->Turn("diamonds");
    ShowPrice(*btn_buy, ItemType::Diamond, diamonds);
}
