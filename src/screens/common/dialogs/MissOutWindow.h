#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// Asks before an offer is gone for good.
class MissOutWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_no, btn_yes;
    Ref<ui::Transition> show, chose;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void LookAgain();
    void MissOut();

    PanelName offer_{};
};
