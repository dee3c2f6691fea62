#include "screens/economy/shop/ShopListItem.h"

#include "app/Reward.h"
#include "app/audio/AudioManager.h"
#include "app/ui/Texts.h"
#include "data/rows/Economy.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(ShopListItem, gLoader_di, gLoader_icon, gLoader_item, text_name, text_desc, lable_dis, discount,
       btn_buy, offer)

namespace {

/// The text of a pack takes its diamonds, then its coins or tokens.
std::string DescribePack(const ShopEntity& row, std::span<const GetRewardItem> goods) {
    std::string diamonds, coins;
    for (const GetRewardItem& piece : goods)
        if (piece.id == "Diamond")
            diamonds = std::to_string(piece.getCount);
        else if (piece.id == "Coin" || piece.id == "Token")
            coins = std::to_string(piece.getCount);
    return Texts::Say(row.desc, {diamonds, coins});
}

} // namespace

void ShopListItem::Init(const ShopEntity& row) {
    myShopEntity_ = &row;
    ShowGoods(row);
    ShowPrice(row);
    btn_buy->clicked.Set({this, [this] {
                              AudioManager::Instance()->PlaySound(UISound::Click);
                              ShopButtonClick(*myShopEntity_);
                          }});
}

void ShopListItem::ShowGoods(const ShopEntity& row) {
    const std::vector<GetRewardItem> goods = RewardList(row.code);
    const auto isOne = [&](GetRewardType kind) {
        return goods.size() == 1 && goods[0].getRewardType == kind;
    };
    const bool isItem = isOne(GetRewardType::Item);
    const bool isWeaponDeal = isOne(GetRewardType::Weapon) &&
                              MemberOf<DayDiscountType>(row.dayDiscountType) == DayDiscountType::Weapon;

    gLoader_di->SetIcon(row.bgUrl);
    gLoader_icon->SetIcon(isWeaponDeal ? WeaponManager::GetWeaponIcon(goods[0].id) : row.icon);
    gLoader_item->SetVisible(isItem);
    gLoader_item->SetIcon(isItem ? ItemManager::GetItemURL(goods[0].id) : "");
    text_name->SetText(isItem ? std::to_string(goods[0].getCount) : Texts::Say(row.name));
    if (isWeaponDeal)
        text_desc->SetText(
            Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(goods[0].id))}));
    else
        text_desc->SetText(
            MemberOf<ShopCategory>(row.category) == ShopCategory::Gift ? DescribePack(row, goods) : "");
}

void ShopListItem::ShowPrice(const ShopEntity& row) {
    const ShopManager& shop = *ShopManager::Instance();
    const bool isSold = shop.IsSoldOut(row), isFree = shop.IsFreeToday(row);
    const bool isFilm = MemberOf<ShopPriceType>(row.priceType) == ShopPriceType::Ads;
    offer->Turn(isSold ? "sold" : isFree ? "free" : isFilm ? "film" : "priced");
    btn_buy->SetEnabled(!isSold);
    btn_buy->SetIcon(isSold ? "check" : isFree ? "ui://ixnu9pqkl8jg3o" : row.buttonIcon);
    btn_buy->SetText(isSold   ? Texts::Say("sellOut_key")
                     : isFree ? Texts::Say("icon_freediamonds")
                              : GetPriceStr(row));
    lable_dis->SetVisible(!row.dayDiscountValue.empty() && !isSold);
    discount->SetText("-" + row.dayDiscountValue);
}

std::string ShopListItem::GetPriceStr(const ShopEntity& row) {
    const std::string price = std::to_string(static_cast<int>(row.price));
    switch (MemberOf<ShopPriceType>(row.priceType).value_or(ShopPriceType::Money)) {
    case ShopPriceType::Ads: return Texts::Say("shopAd_key");
    case ShopPriceType::Coin: return Texts::Say("signin_cash", {price});
    case ShopPriceType::Diamond: return Texts::Say("signin_diamonds1", {price});
    case ShopPriceType::Free: return Texts::Say("free_title");
    default: return "";
    }
}

void ShopListItem::ShopButtonClick(const ShopEntity& row) {
    if (MemberOf<ShopCategory>(row.category).value_or(ShopCategory::OutPanel) > ShopCategory::Coin)
        return;
    QVSDKManager::Instance()->BuyShopEntity(row, [code = row.code, entry = Ref<ShopListItem>(this)] {
        ItemManager::Instance()->AddAllReward(code, true);
        if (entry)
            entry->RefreshMyInfo();
    });
}
