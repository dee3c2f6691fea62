#pragma once

#include "app/ui/FairyUIBase.h"

/// The token shop. It leads back to where it was opened from.
class PvpShopPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_close;
    Ref<ui::List> list_all;
    Ref<ui::Object> graph_hudtouch, season;
    Ref<ui::Text> text_time;
};
