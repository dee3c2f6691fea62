#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// Tells that there is a newer game.
class VisionLowWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_no, btn_ok, btn_quit;
    Ref<ui::Transition> show, close;

    void OnAddEvent() override;
    void DoShowAnimation() override { show->Play(); }
    const FieldList& Fields() const override;

private:
    void Leave();
};
