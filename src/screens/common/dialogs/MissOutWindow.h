#pragma once

#include "app/ui/FairyUIBase.h"

struct MissOutWindowItem {
    PanelName panel{}; ///< goes too when the player lets the offer go
};

/// Asks before an offer is gone for good.
class MissOutWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override {} ///< takes touches at once
    const FieldList& Fields() const override;

private:
    void MissOut();

    Ref<ui::Button> btn_no, btn_yes;
    Ref<ui::Transition> chose;
};
