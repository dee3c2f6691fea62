#pragma once

#include "app/ui/FairyUIBase.h"

struct WeaponWindowItem {
    std::string weaponID{};
};

/// After the range: the weapon that was tried there, for 70 % of its diamonds. It stands on the stage of
/// WeaponDisplay, which other windows would cover, with the parts that it comes with.
class WeaponWindow : public FairyUIBase {
public:
    static int PriceOf(const std::string& weaponID); ///< diamonds; 0: it is not offered

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    void Buy();
    void EndOffer();

    Ref<ui::Button> btn_close, btn_buy;
    ui::Child<ui::Group> price{"btn_buy.price"};
    Ref<ui::Text> text_title, text_facts;
    Ref<ui::Group> text_price;
    Ref<ui::Transition> close;

    std::string weaponID_;
    int priceNew_ = 0;
};
