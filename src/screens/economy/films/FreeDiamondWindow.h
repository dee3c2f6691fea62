#pragma once

#include "app/ui/FairyUIBase.h"

/// The one row of the shop that stands on no tab, for a film.
class FreeDiamondWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void OnLanguageChange() override;
    const FieldList& Fields() const override;

private:
    void Pay();

    Ref<ui::Text> text_desc;
    ui::Child<ui::Text> text_title{"box.title"};
    Ref<ui::Button> btn_ads, btn_close;
};
