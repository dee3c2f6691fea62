#pragma once

#include "app/ui/FairyUIBase.h"

/// Tells what kinds of round there are; its button begins the run.
class GambleInStartWindow : public FairyUIBase {
public:
    void OnAddEvent() override { OnClick(btn_start, &GambleInStartWindow::Begin); }
    const FieldList& Fields() const override;

private:
    void Begin();

    Ref<ui::Button> btn_start;
    Ref<ui::Transition> close;
};
