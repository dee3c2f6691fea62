#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// Asks before a wait is paid off.
class SkipTimeWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_close, btn_ads, btn_ok;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;
};
