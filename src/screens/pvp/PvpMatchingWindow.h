#pragma once

#include "app/ui/FairyUIBase.h"

/// Somebody is looked for. After a few seconds the others are asked for; half a minute is the longest wait.
class PvpMatchingWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Text> text_time;
    Ref<ui::Button> btn_close;
    PanelAction timeAction_; ///< done once
    float randomTime_ = 5;   ///< seconds until then
    float matchingTime_ = 0; ///< seconds since the show
};
