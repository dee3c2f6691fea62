#pragma once

#include "app/ItemSnatch.h"
#include "app/ui/FairyUIBase.h"
#include "screens/economy/wheels/PrizeWheel.h"

/// The gear spin: at each show one turn of the free wheel and one, for a film, of the other.
class SpinWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    static void ShowPrizes(const PrizeWheel& wheel, const std::vector<ItemSnatch>& prizes);
    void ShowFirstTip();
    void TurnFree();
    void TurnForFilm();
    void Turn(const PrizeWheel& wheel, int place, const std::function<void()>& grant);
    void SetButtonsLive(bool live) const;
    void Fade();

    PrizeWheel com_spine, com_spine_ads;
    Ref<ui::Object> btn_start, btn_ads, btn_return, bg;
    Ref<ui::Holder> Ggraph_Mode;
    Ref<ui::Controller> c1;

    int NormalTime = 0, SpecialTime = 0; ///< turns that are left
    Ref<EqimentPlayerCtrl> ctrl;         ///< only while the window shows
};
