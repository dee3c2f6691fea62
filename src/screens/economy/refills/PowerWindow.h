#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/Navigation.h"
#include "screens/economy/refills/RefillOffer.h"

/// Energy for a film or for diamonds. As soon as there is some, it tries again what has failed for the lack
/// of it. Opened by `Navigation::ShowPowerWindow`, also above a paused fight.
class PowerWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    void Refill(int energy);
    void Close();

    RefillOffer lab_ads, lab_mid;
    Ref<ui::Text> text_note;
    Ref<ui::Button> btn_quit;
    Ref<ui::Transition> close;
    std::string betterFilm_;
    std::optional<ActionItem> buyPowerAction_; ///< until it is tried
};
