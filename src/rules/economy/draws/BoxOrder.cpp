/*
 * Prices, pays for and opens supply boxes. An order settles once, when it is made, whether held
 * boxes or diamonds pay, and opening it keeps to that choice. Payment comes before the draw, so a
 * refused payment yields no reward. The free opening takes no payment and marks the film as
 * watched instead.
 */
#include "rules/economy/draws/BoxOrder.h"

#include "app/ui/Texts.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/services/QVSDKManager.h"

namespace {

ItemType BoxOf(GetTreasureType type) {
    return type == GetTreasureType::NormalTreasure ? ItemType::AirdropBox : ItemType::LuxuryBox;
}

Goods GoodsOf(const BoxOrder& order) {
    const bool isFine = order.type == GetTreasureType::SpecialTreasure;
    return {Texts::Say(isFine ? "lottery_luxurybox" : "lottery_normalbox") + (order.ten ? " ×10" : "")};
}

} // namespace

int BoxOrder::Held(GetTreasureType type) { return ItemManager::Instance()->GetItem(BoxOf(type)); }

// Holding part of the number is not enough: with 9 luxury boxes an order of ten tests 9 >= 10,
// which is false, and asks for diamonds.
BoxOrder BoxOrder::Of(GetTreasureType type, bool ten) { return {type, ten, Held(type) >= (ten ? 10 : 1)}; }

int BoxOrder::Diamonds() const {
    const BoxManager& boxes = *BoxManager::Instance();
    // Returns before `ten` is read, since an airdrop box has a single price.
    if (type == GetTreasureType::NormalTreasure)
        return boxes.NormalDiamondCost;
    return ten ? boxes.SpecialDiamondTenCost : boxes.SpecialDiamondCost;
}

std::optional<GetrewardItem> BoxOrder::Open() const {
    const Preferences::OneFlush together;
    ItemManager& items = *ItemManager::Instance();
    if (!items.Cost(withBoxes ? BoxOf(type) : ItemType::Diamond, withBoxes ? (ten ? 10 : 1) : Diamonds(), {},
                    {}, CostType::None, GoodsOf(*this)))
        return std::nullopt;
    // Only openings paid with diamonds are reported here; using up held boxes sends no event.
    if (!withBoxes)
        QVSDKManager::Instance()->SendStreamEvent(type == GetTreasureType::NormalTreasure
                                                      ? StreamEventType::rare_box_1
                                                  : ten ? StreamEventType::luxury_box_10
                                                        : StreamEventType::luxury_box_1);
    return GetrewardItem{BoxManager::Instance()->GetRewardList(type, ten), ten, type};
}

GetrewardItem BoxOrder::OpenFree() {
    const Preferences::OneFlush together;
    BoxManager& boxes = *BoxManager::Instance();
    QVSDKManager::Instance()->SendStreamEvent(StreamEventType::rare_box_ad);
    boxes.SetWatchAd();
    return {boxes.GetRewardList(GetTreasureType::NormalTreasure, false), false,
            GetTreasureType::NormalTreasure};
}
