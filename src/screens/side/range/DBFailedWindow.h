#pragma once

#include "app/ui/FairyUIBase.h"

/// A round at the range was lost. Another one costs nothing.
class DBFailedWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Restart();

    Ref<ui::Button> btn_quit, btn_restart;
};
