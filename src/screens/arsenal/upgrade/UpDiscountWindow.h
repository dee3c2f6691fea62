#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

struct UpDiscountWindowItem {
    ComponentCategory updiscountCategory = ComponentCategory::none;
};

/// The next level of one part of the weapon in hand, at once and for a fifth less.
class UpDiscountWindow : public FairyUIBase {
public:
    struct Deal {
        ItemType currency = ItemType::Diamond; ///< or coins, where it has no price in diamonds
        int full = 0, price = 0;               ///< 0: it is not offered
    };
    static Deal DealOf(ComponentCategory part);

    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowDeal() const;
    std::string SayBench() const;
    void BtnBuyClick();

    Ref<ui::Text> text_title, text_bench;
    Ref<ui::Group> text_oldprice;
    Ref<ui::Loader> gLoader_icon;
    Ref<ui::Button> btn_close, btn_buy;
    ui::Child<ui::Group> newPrice{"btn_buy.price"};

    ComponentCategory category_ = ComponentCategory::none;
    Deal deal_;
};
