#include "screens/economy/boxes/BoxViews.h"

#include "app/ui/Texts.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxOrder.h"
#include "screens/common/purse/Price.h"

FIELDS(BoxButton, title, text_open, text_remain, price, remain)

void BoxButton::Show(const BoxOrder& order) {
    if (order.withBoxes)
        held_ = order.type;
    for (const Ref<ui::Text>& words : {title, text_open})
        words->SetTextId(order.ten ? "lottery_tendraw" : "lottery_oncedraw");
    title->SetVisible(!order.withBoxes);
    price->SetVisible(!order.withBoxes);
    ShowPrice(*price, ItemType::Diamond, order.Diamonds());
    text_open->SetVisible(order.withBoxes);
    remain->SetVisible(order.withBoxes);
    text_remain->SetText(BoxOrder::Held(order.type));
}

bool BoxButton::AsksBefore(const BoxOrder& order, PanelAction open) {
    const bool canPay = ItemManager::Instance()->GetItem(ItemType::Diamond) >= order.Diamonds();
    if (order.withBoxes || held_ != order.type || !canPay)
        return false;
    const auto agree = [this, alive = self, open = std::move(open)] {
        if (!alive)
            return;
        held_.reset();
        open();
    };
    const bool isFine = order.type == GetTreasureType::SpecialTreasure;
    AskToPay(Texts::Say(isFine ? "lottery_luxurybox" : "lottery_normalbox") + (order.ten ? " ×10" : ""),
             order.Diamonds(), agree);
    return true;
}

ui::Group& CreateBox(ui::Loader& place, std::string_view skin) {
    place.SetIcon(""); // the one before may stand open
    place.SetIcon("ui://UISpine/ChristmasBox");
    place.Content().Get<ui::Controller>("skin").Turn(skin);
    return place.Content();
}

std::string PictureInBox(const ItemSnatch& prize) {
    return prize.item == ItemType::None ? GearLooks::GetUrl(prize.id)
                                        : ItemManager::GetItemGetBoxUrl(NameOf(prize.item));
}
