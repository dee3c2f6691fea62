#pragma once

#include "app/ui/FairyUIBase.h"

/// The hint of a briefing for a film. Opened by `Navigation::ShowUseGpsWindow`, whose `yesAction` gives the
/// hint and hides the window.
class GPSWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_ok, btn_close;
};
