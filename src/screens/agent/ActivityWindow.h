#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/agent/RunRewards.h"

/// Asks before a run is left: what it has brought in, and the ways on. Which there are follows what has
/// become of the player, as the window beneath has told the run.
class ActivityWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Continue();
    void Revive();

    Ref<ui::Button> btn_close, btn_quit, btn_re, btn_next;
    Ref<ui::Object> text_desce, lab_empty;
    ui::Cells<RunReward> list_reward;
    Ref<ui::Transition> close;
};
