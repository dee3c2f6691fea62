#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks before tokens are spent, or diamonds by somebody who may not have seen their price.
class PvpShopBuyTipWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void KeepFromHand();
    void Close();

    Ref<ui::Text> text_info, text_item, text_facts;
    Ref<ui::Controller> goods, hand;
    Ref<ui::Object> answers;
    Ref<ui::Button> btn_no, btn_yes;
    Ref<ui::Transition> close;
};
