#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks before a wait is paid off.
class SkipTimeWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_close, btn_ok;
};
