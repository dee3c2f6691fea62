#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/economy/refills/RefillOffer.h"

/// Diamonds for a film; they come when the window has closed. Opened by `Navigation::ShowBuyDiamondWindow`.
class DiamondWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    void Pay();

    RefillOffer lab_ads;
    Ref<ui::Button> btn_close;
    Ref<ui::Transition> close;
};
