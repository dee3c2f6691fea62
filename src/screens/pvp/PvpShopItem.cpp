/*
 * Fills one row of the token shop and keeps its price, remaining count and button in step with
 * PvpShopManager. Init has to come first, as the other methods dereference the row it stores. A
 * purchase ends in the same refresh as the first showing.
 */
#include "screens/pvp/PvpShopItem.h"

#include "app/audio/AudioManager.h"
#include "app/ui/Texts.h"
#include "data/rows/Pvp.h"
#include "rules/pvp/PvpShopManager.h"
#include "screens/common/purse/Price.h"

FIELDS(PvpShopItem, Gloader_bg, Gloader_icon, text_title, text_desc, btn_buy, state)

void PvpShopItem::Init(const PvpShopEntity& row) {
    shopEntity_ = &row;
    Gloader_bg->SetIcon(row.bgUrl);
    Gloader_icon->SetIcon(row.icon);
    text_title->SetTextId(row.name);
    btn_buy->clicked.Set({this, &PvpShopItem::BtnBuyClick});
    RefreshBuyBtn();
}

void PvpShopItem::RefreshBuyBtn() {
    const bool canBuy = PvpShopManager::CanBuy(*shopEntity_);
    text_desc->SetText(Texts::Say("pvp_shop_last", {std::to_string(PvpShopManager::GetRest(*shopEntity_))}));
    ShowPrice(*btn_buy, ItemType::Token, PvpShopManager::GetPrice(*shopEntity_));
    btn_buy->SetEnabled(canBuy);
    // A row that can't be bought reads as owned for a weapon and as empty for anything else.
    state->Turn(canBuy ? "open" : PvpShopManager::IsWeapon(*shopEntity_) ? "owned" : "empty");
}

void PvpShopItem::BtnBuyClick() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    // The callback tests its Ref, so an answer that finds the row gone does nothing.
    PvpShopManager::Instance()->BuyPvpShopEntity(*shopEntity_, [self = Ref(this)] {
        if (self)
            self->RefreshBuyBtn();
    });
}
