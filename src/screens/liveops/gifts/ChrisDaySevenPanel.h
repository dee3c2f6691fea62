#pragma once

#include "app/ui/FairyUIBase.h"

/// The seven gifts in a Christmas dress. It has nothing to press but its cross: the gift that
/// SevenDayManager::BtnClickAction has laid out comes as it closes. No screen opens it.
class ChrisDaySevenPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Group> week;
    Ref<ui::Button> btn_colse;
    Ref<ui::Transition> show, close;
};
