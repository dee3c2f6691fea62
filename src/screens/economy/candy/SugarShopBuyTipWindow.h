#pragma once

#include "app/ui/FairyUIBase.h"

struct SugarShopEntity;

/// Asks before candy is spent. It charges the price that it has shown.
class SugarShopBuyTipWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Buy(const SugarShopEntity& entry, int price);
    void Close();

    Ref<ui::Loader> gloader_item;
    Ref<ui::Text> text_info, text_item, text_facts;
    Ref<ui::Controller> goods;
    Ref<ui::Button> btn_yes, btn_no;
    Ref<ui::Transition> close;
};
