#pragma once

#include "app/ui/FairyUIBase.h"

/// What others see of the player: name, flag and badge, with the ways to change the first two.
class TouxiangWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(hide); }
    const FieldList& Fields() const override;

private:
    void RefreshNameOrCountry();

    Ref<ui::Button> btn_rename, btn_country, btn_close;
    Ref<ui::Text> text_name;
    Ref<ui::Loader> Gloader_country, Gloader_rank;
    Ref<ui::Transition> hide;
};
