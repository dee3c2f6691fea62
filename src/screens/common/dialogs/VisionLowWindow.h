#pragma once

#include "app/ui/FairyUIBase.h"

/// Tells that there is a newer game.
class VisionLowWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override {} ///< takes touches at once
    const FieldList& Fields() const override;

private:
    void Leave() { close->Play({this, &VisionLowWindow::DestoryCurPanel}); }

    Ref<ui::Button> btn_no, btn_ok, btn_quit;
    Ref<ui::Transition> close;
};
