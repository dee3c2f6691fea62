#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks before a run is given up after a bomb, and tells what is lost.
class GambleQuitConfirmWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_confirm, btn_cancel;
    Ref<ui::Text> text_choose, text_gun, text_cash, text_token, text_diamond;
    Ref<ui::Transition> close;
};
