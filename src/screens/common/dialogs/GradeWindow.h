#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks how the game is liked.
class GradeWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_ok, btn_close;
};
