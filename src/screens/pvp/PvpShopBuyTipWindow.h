#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks before tokens are spent.
class PvpShopBuyTipWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Close();

    Ref<ui::Text> text_info, text_item;
    Ref<ui::Button> btn_no, btn_yes;
    Ref<ui::Transition> close;
};
