#pragma once

#include "app/ui/FairyUIBase.h"

class GambleCounters;
class GambleRounds;

/// What stands over the booth while a run is played. Rounds and prizes are components beside it; it changes
/// nothing in the run.
class GambleFightPanel : public FairyUIBase {
public:
    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnPaused(bool paused) override;
    const FieldList& Fields() const override;

private:
    void Shoot();
    void Pause();
    void ShowRefundTip();
    void ShowTipFor(float seconds);
    void ShowNextSuper();
    void GambleAction(bool animate);

    Ref<GambleRounds> rounds_;
    Ref<GambleCounters> counters_;

    Ref<ui::Button> btn_leftshoot, btn_pause, btn_100roundtip;
    Ref<ui::Group> next;
    Ref<ui::Text> text_next;
    Ref<ui::Controller> diedType, tipType;
    float Tiptime = 0; ///< seconds that the tip still shows
};
