/*
 * Shows one row of the shop and sells it. Init keeps the row and fills the entry in two parts, the
 * goods and the offer; a click goes to ShopButtonClick, which asks first when the goods have facts
 * to tell, and then to Buy. After the purchase the goods are granted and the entry, if it still
 * exists, is filled anew.
 */
#include "screens/economy/shop/ShopListItem.h"

#include "app/Reward.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "data/rows/Economy.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/common/purse/Price.h"

FIELDS(ShopListItem, gLoader_di, gLoader_icon, gLoader_item, text_name, text_desc, lable_dis, discount,
       btn_buy, offer)

namespace {

/// The text of a pack takes its diamonds, then its coins or tokens.
std::string DescribePack(const ShopEntity& row, std::span<const GetRewardItem> goods) {
    // A kind that the pack lacks stays an empty text. Coins and tokens share one place, so the
    // later of the two would win.
    std::string diamonds, coins;
    for (const GetRewardItem& piece : goods)
        if (piece.id == "Diamond")
            diamonds = std::to_string(piece.getCount);
        else if (piece.id == "Coin" || piece.id == "Token")
            coins = std::to_string(piece.getCount);
    return Texts::Say(row.desc, {diamonds, coins});
}

// Empty for a price in neither coins nor diamonds, which ShowOffer then treats as a film.
std::optional<ItemType> CurrencyOf(const ShopEntity& row) {
    const auto price = MemberOf<ShopPriceType>(row.priceType);
    return price == ShopPriceType::Coin      ? std::optional(ItemType::Coin)
           : price == ShopPriceType::Diamond ? std::optional(ItemType::Diamond)
                                             : std::nullopt;
}

} // namespace

void ShopListItem::Init(const ShopEntity& row) {
    // Only the address is kept, so the row must live as long as the entry shows it.
    myShopEntity_ = &row;
    ShowGoods(row);
    ShowOffer(row);
    // The handler reads myShopEntity_ at the click, so an entry that is used again sells the row
    // it shows then.
    btn_buy->clicked.Set({this, [this] {
                              AudioManager::Instance()->PlaySound(UISound::Click);
                              ShopButtonClick(*myShopEntity_);
                          }});
}

void ShopListItem::ShowGoods(const ShopEntity& row) {
    const RewardList goods(row.code);
    const auto isOne = [&](GetRewardType kind) {
        return goods.size() == 1 && goods[0].getRewardType == kind;
    };
    const bool isItem = isOne(GetRewardType::Item);
    // A single weapon counts as a deal only when the row's day discount is of the weapon kind;
    // then its own icon and level replace the row's icon and text.
    const bool isWeaponDeal = isOne(GetRewardType::Weapon) &&
                              MemberOf<DayDiscountType>(row.dayDiscountType) == DayDiscountType::Weapon;

    gLoader_di->SetIcon(row.bgUrl);
    gLoader_icon->SetIcon(isWeaponDeal ? WeaponManager::GetWeaponIcon(goods[0].id) : row.icon);
    gLoader_item->SetVisible(isItem);
    gLoader_item->SetIcon(isItem ? ItemManager::GetItemURL(goods[0].id) : "");
    // A single item shows its amount in place of a name: 50 of an item reads "50".
    text_name->SetText(isItem ? std::to_string(goods[0].getCount) : Texts::Say(row.name));
    if (isWeaponDeal)
        text_desc->SetText(
            Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(goods[0].id))}));
    else
        text_desc->SetText(
            MemberOf<ShopCategory>(row.category) == ShopCategory::Gift ? DescribePack(row, goods) : "");
}

void ShopListItem::ShowOffer(const ShopEntity& row) {
    const ShopManager& shop = *ShopManager::Instance();
    const bool isSold = shop.IsSoldOut(row), isFree = shop.IsFreeToday(row);
    // Sold out goes before free, and free before the price, so the currency is looked up only when
    // the row really costs something. A row without a currency that is neither sold nor free is
    // for a film.
    const auto currency = isSold || isFree ? std::nullopt : CurrencyOf(row);
    offer->Turn(isSold ? "sold" : isFree ? "free" : currency ? "priced" : "film");
    btn_buy->SetEnabled(!isSold);
    // Without a currency the price is 0, and the icon and text below take its place.
    ShowPrice(*btn_buy, currency.value_or(ItemType::Diamond), currency ? static_cast<int>(row.price) : 0);
    if (!currency) {
        btn_buy->SetIcon(isSold ? "check" : isFree ? "ui://ixnu9pqkl8jg3o" : row.buttonIcon);
        btn_buy->SetTextId(isSold ? "sellOut_key" : isFree ? "icon_freediamonds" : "shopAd_key");
    }
    lable_dis->SetVisible(!row.dayDiscountValue.empty() && !isSold);
    discount->SetText("-" + row.dayDiscountValue);
}

void ShopListItem::ShopButtonClick(const ShopEntity& row) {
    // Categories after Coin do nothing on a click, and one that cannot be read counts as OutPanel.
    if (MemberOf<ShopCategory>(row.category).value_or(ShopCategory::OutPanel) > ShopCategory::Coin)
        return;
    // Goods without facts to tell are bought at once.
    if (SayFacts(row.code).empty())
        return Buy(row);
    const int price = static_cast<int>(row.price);
    if (!ItemManager::Instance()->Lacks(ItemType::Diamond, price))
        FairyUIManager::Instance()->ShowPanelNew(
            PanelName::PvpShopBuyTipWindow,
            PvpShopBuyTipWindowItem{ItemManager::GetItemTypeString(price, NameOf(ItemType::Diamond), true),
                                    ShopManager::NameGoods(row),
                                    [this, &row, self = Ref(this)] {
                                        // The question may be answered when this entry is gone;
                                        // then nothing is bought.
                                        if (self)
                                            Buy(row);
                                    },
                                    row.code});
}

void ShopListItem::Buy(const ShopEntity& row) {
    // The code is copied so that the goods do not depend on the entry, which may be gone or hold
    // another row by then. RefreshMyInfo draws whatever row it holds now.
    QVSDKManager::Instance()->BuyShopEntity(row, [code = row.code, entry = Ref<ShopListItem>(this)] {
        ItemManager::Instance()->AddAllReward(code, true);
        if (entry)
            entry->RefreshMyInfo();
    });
}
