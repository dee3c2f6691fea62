#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Films.h"

/// Black, with or without a caption: what has to change unseen changes behind it.
class CGPanel : public FairyUIBase {
public:
    ui::Child<ui::Text> text_desc{"Com_Black.text_desc"};
    ui::Child<ui::Transition> show{"Com_Black.show"}, hide{"Com_Black.hide"};

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void AllIsBlack();
    Routine CloseSoon();

    CGPanelItem item_;
    Ref<RunningRoutine> closing_; ///< of this show
};
