#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

struct UpDiscountWindowItem {
    ComponentCategory updiscountCategory = ComponentCategory::none;
};

/// The next level of one part of the weapon in hand, at once and for a fifth less.
class UpDiscountWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowPart();
    void BtnBuyClick();

    Ref<ui::Text> text_title;
    Ref<ui::Group> text_oldprice;
    Ref<ui::Loader> gLoader_icon;
    Ref<ui::Button> btn_close, btn_buy;
    ui::Child<ui::Group> newPrice{"btn_buy.price"};
    Ref<ui::Controller> priced;

    ComponentCategory category_ = ComponentCategory::none;
    ItemType currency_ = ItemType::Coin;
    int price_ = 0;
};
