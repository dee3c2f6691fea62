#include "screens/arsenal/upgrade/UpDiscountWindow.h"

#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/upgrade/PartOffers.h"
#include "screens/common/purse/Price.h"

FIELDS(UpDiscountWindow, text_title, text_oldprice, gLoader_icon, btn_close, btn_buy, newPrice, priced)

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
    times.SetMissionSuccessUpDiscountTimes(VariousTimesManager::GetMissionId(chapter, level));
    if (category_ == ComponentCategory::none)
        return HideCurPanel();
    text_title->SetText(Texts::Say("discount_title", {Texts::Say(PartOffers::TextIdOf(category_))}));
    gLoader_icon->SetIcon(PartOffers::IconOf(category_));
    ShowPart();
}

/// In diamonds where it has that price.
void UpDiscountWindow::ShowPart() {
    const WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    const PartStep step = MayOffer(weapon, category_) ? PartStep::Of(weapon, category_) : PartStep();
    const int full = step.diamCost > 0 ? step.diamCost : step.coinCost;
    currency_ = step.diamCost > 0 ? ItemType::Diamond : ItemType::Coin;
    price_ = Discounted(full);
    priced->Turn(price_ > 0 ? "yes" : "no");
    text_oldprice->SetText(full);
    text_oldprice->SetIcon(ItemManager::GetItemURL(NameOf(currency_)));
    ShowPrice(*newPrice, currency_, price_);
}

void UpDiscountWindow::BtnBuyClick() {
    WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    const auto upgrade = [&] {
        HideCurPanel();
        weapon.Upgrade(category_);
        FairyUIManager::Instance()->ShowTipWindow("upSuccess_key");
    };
    if (price_ <= 0 ||
        !BuyPeiJian(weapon.id, Texts::Say(PartOffers::TextIdOf(category_)), currency_, price_, upgrade))
        UndoDecision();
}
