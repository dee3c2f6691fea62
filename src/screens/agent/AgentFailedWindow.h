#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/agent/RunRewards.h"

/// The player lies there, or the fight is lost. Three times in a run he can get up again.
class AgentFailedWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void PayDiamonds();
    void Quit();

    Ref<ui::Text> text_mission, text_score, text_num, lab_empty;
    ui::Child<ui::Text> damage{"lab_damage.text_num"}, kill{"lab_kill.text_num"},
        headshot{"lab_headshot.text_num"}, rocket{"lab_hitrate.text_num"}, revive{"lab_re.text_num"},
        prop{"lab_prop.text_num"};
    ui::Child<ui::Group> text_diamond{"btn_rediamond.price"};
    Ref<ui::Button> btn_bag, btn_re, btn_rediamond, btn_quit;
    Ref<ui::Controller> offer; ///< revival, none
    ui::Cells<RunReward> list_reward;
};
