#pragma once

#include "app/ui/FairyUIBase.h"

/// The pause of a run: go on, or leave with what was won. A run without a shot stays open.
class GambleQuitWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void GoOn();
    void CashOut();

    Ref<ui::Button> btn_continue, btn_quit;
    Ref<ui::Text> text_desc_1;
    Ref<ui::Transition> close;
};
