#pragma once

#include "app/ui/FairyUIBase.h"

/// Stands behind the screens of the menus. Some of them choose a page of their own.
class CommonBgPanel : public FairyUIBase {
public:
    static inline Ref<CommonBgPanel> Instance;

    Ref<ui::Controller> special;

    void SetController(int page) { special->Turn(page); }
    void SetReset() { SetController(0); }

    void OnInit() override;
    void DoShowAnimation() override {}
    const FieldList& Fields() const override;
};
