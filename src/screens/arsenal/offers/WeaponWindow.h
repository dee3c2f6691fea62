#pragma once

#include "app/ui/FairyUIBase.h"

struct WeaponWindowItem {
    std::string weaponID{};
};

/// After the range: the weapon that was tried there, once, for 70 % of its diamonds. It stands on the stage
/// of WeaponDisplay, which other windows would cover.
class WeaponWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    void Buy();
    void EndOffer();

    Ref<ui::Button> btn_close, btn_buy;
    ui::Child<ui::Group> price{"btn_buy.price"};
    Ref<ui::Text> text_title;
    Ref<ui::Group> text_price;
    Ref<ui::Transition> close;

    std::string weaponID_;
    int priceNew_ = 0;
};
