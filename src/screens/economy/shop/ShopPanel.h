#pragma once

#include "app/ui/FairyUIBase.h"

/// The shop: the deals of the day, packs, diamonds and coins.
class ShopPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { ShowTab(select->Page() - 1); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void ShowTab(int tab);

    struct Tab : ui::View {
        Ref<ui::Text> title;
        const FieldList& Fields() const;
    };
    Ref<ui::Controller> select; ///< the page of a tab is its number + 1
    Ref<ui::Button> btn_return;
    Ref<ui::List> list_daily, list_gift, list_diamond, list_coin;
    ui::Cells<Tab> list_btn;
    Ref<ui::Text> text_time;
};
