/*
 * Offers one part's next level at a reduced price. Showing the window fixes category_ and deal_;
 * the drawing and the purchase both use that deal, so the player pays the price that was shown.
 * The weapon itself is fetched anew from WeaponManager at each step and is not kept.
 */
#include "screens/arsenal/upgrade/UpDiscountWindow.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/TimeLeft.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/upgrade/PartOffers.h"
#include "screens/common/purse/Price.h"

FIELDS(UpDiscountWindow, text_title, text_bench, text_oldprice, gLoader_icon, btn_close, btn_buy, newPrice)

void UpDiscountWindow::OnAddEvent() {
    OnClick(btn_close, &UpDiscountWindow::HideCurPanel, UISound::Cancel);
    OnDecision(btn_buy, &UpDiscountWindow::BtnBuyClick);
}

void UpDiscountWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    category_ = PayloadOrDefault<UpDiscountWindowItem>().updiscountCategory;
    VariousTimesManager& times = *VariousTimesManager::Instance();
    times.canCheckUpDiacount = false;
    const auto [chapter, level] = MissionsManager::Instance()->GetLastPlayChapterAndLevel();
    // The showing is counted before the deal is known, so a window that closes at once for want of
    // a price counts too.
    times.SetMissionSuccessUpDiscountTimes(VariousTimesManager::GetMissionId(chapter, level));
    deal_ = DealOf(category_);
    if (deal_.price <= 0)
        return HideCurPanel();
    text_title->SetText(Texts::Say("discount_title", {Texts::Say(PartOffers::TextIdOf(category_))}));
    gLoader_icon->SetIcon(PartOffers::IconOf(category_));
    ShowDeal();
}

UpDiscountWindow::Deal UpDiscountWindow::DealOf(ComponentCategory part) {
    const WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    const PartStep step = MayOffer(weapon, part) ? PartStep::Of(weapon, part) : PartStep();
    // Diamonds go first: costs of 50 diamonds and 3000 coins give a deal in diamonds with 50 as
    // the full price. With no diamond cost it is 3000 coins.
    const int full = step.diamCost > 0 ? step.diamCost : step.coinCost;
    return {step.diamCost > 0 ? ItemType::Diamond : ItemType::Coin, full, Discounted(full)};
}

void UpDiscountWindow::ShowDeal() const {
    text_oldprice->SetText(deal_.full);
    text_oldprice->SetIcon(ItemManager::GetItemURL(NameOf(deal_.currency)));
    ShowPrice(*newPrice, deal_.currency, deal_.price);
    text_bench->SetText(SayBench());
}

/// What the same level costs there in coins.
std::string UpDiscountWindow::SayBench() const {
    const WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    const int coins = PartStep::Of(weapon, category_).coinCost, minutes = weapon.WaitOf(category_);
    // There is nothing to compare when the deal is in coins itself or the level has no coin price.
    if (coins <= 0 || deal_.currency == ItemType::Coin)
        return "";
    return minutes > 0 ? Texts::Say("discount_bench", {std::to_string(coins), SayMinutes(minutes)})
                       : Texts::Say("discount_bench_now", {std::to_string(coins)});
}

void UpDiscountWindow::BtnBuyClick() {
    WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    // The window hides before the tip opens, so that the tip is not shown behind it.
    const auto upgrade = [&] {
        HideCurPanel();
        weapon.Upgrade(category_);
        FairyUIManager::Instance()->ShowTipWindow("upSuccess_key");
    };
    if (!BuyPeiJian(weapon.id, Texts::Say(PartOffers::TextIdOf(category_)), deal_.currency, deal_.price,
                    upgrade))
        UndoDecision();
}
