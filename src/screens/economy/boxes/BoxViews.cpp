/*
 * Holds what the box screens draw in common: the button for an order, the figure of a closed box
 * and the picture of a prize. Everything is set from the arguments, so a button must be shown
 * again when the boxes held change.
 */
#include "screens/economy/boxes/BoxViews.h"

#include "app/ui/Texts.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxOrder.h"
#include "screens/common/purse/Price.h"

FIELDS(BoxButton, title, text_open, text_remain, price, remain)

void BoxButton::Show(const BoxOrder& order) {
    // Both get the same words, because only one is seen: title beside a price, text_open beside
    // the number held.
    for (const Ref<ui::Text>& words : {title, text_open})
        words->SetTextId(order.ten ? "lottery_tendraw" : "lottery_oncedraw");
    title->SetVisible(!order.withBoxes);
    price->SetVisible(!order.withBoxes);
    ShowPrice(*price, ItemType::Diamond, order.Diamonds());
    text_open->SetVisible(order.withBoxes);
    remain->SetVisible(order.withBoxes);
    text_remain->SetText(BoxOrder::Held(order.type));
}

ui::Group& CreateBox(ui::Loader& place, std::string_view skin) {
    place.SetIcon(""); // the one before may stand open
    place.SetIcon("ui://UISpine/ChristmasBox");
    // The skin belongs to the loaded content, so it can be turned only after the icon is set.
    place.Content().Get<ui::Controller>("skin").Turn(skin);
    return place.Content();
}

std::string PictureInBox(const ItemSnatch& prize) {
    // Gear has no item type and is found by its id, other prizes by the name of their item.
    return prize.item == ItemType::None ? GearLooks::GetUrl(prize.id)
                                        : ItemManager::GetItemGetBoxUrl(NameOf(prize.item));
}
