#pragma once

#include "app/ui/FairyUIBase.h"

/// The seven gifts, and today's to take: as it is, or doubled for a film. SevenDayManager::BtnClickAction
/// opens it.
class DaySevenPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Refresh();

    Ref<ui::Group> week;
    Ref<ui::Button> btn_colse, btn_receive, btn_double;
    Ref<ui::Transition> loop, close;
};
