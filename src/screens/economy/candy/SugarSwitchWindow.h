#pragma once

#include "app/ui/FairyUIBase.h"

/// Changes the candy that is left into coins. Closed without that, it leaves the candy as it is.
class SugarSwitchWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Close();

    Ref<ui::Text> text_candy, text_awardnumber;
    Ref<ui::Button> btn_claim, btn_close;
    Ref<ui::Transition> close;
};
