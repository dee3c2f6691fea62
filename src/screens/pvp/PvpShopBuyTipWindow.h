#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks before tokens are spent, or diamonds for a weapon of the shop.
class PvpShopBuyTipWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Close();

    Ref<ui::Text> text_info, text_item, text_facts;
    Ref<ui::Controller> goods;
    Ref<ui::Button> btn_no, btn_yes;
    Ref<ui::Transition> close;
};
