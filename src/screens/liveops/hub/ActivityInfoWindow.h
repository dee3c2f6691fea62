#pragma once

#include "app/ui/FairyUIBase.h"

/// What one mode of the event hub is about.
class ActivityInfoWindow : public FairyUIBase {
public:
    void OnAddEvent() override { OnClick(btn_close, &ActivityInfoWindow::HideCurPanel, UISound::Cancel); }
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Loader> gloader_icon, gloader_info;
    Ref<ui::Text> text_title, text_desc;
    Ref<ui::Button> btn_close;
};
