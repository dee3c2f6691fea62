#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/economy/refills/RefillOffer.h"

/// Coins for a film; they come at its end. Opened by `Navigation::ShowBuyCoinWindow`.
class MoneyWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    void Pay();
    void Close();

    RefillOffer lab_ads;
    Ref<ui::Button> btn_close;
    Ref<ui::Transition> close;
};
