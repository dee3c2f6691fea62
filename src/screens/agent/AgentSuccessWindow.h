#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/agent/RunRewards.h"

class RacingCtrl;

/// A turn of a run was survived, or the whole run: what it was worth, and the way on. Its other page shows
/// how far a race has come that ends only with the car.
class AgentSuccessWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDestroyed() override { FreeCar(); }
    const FieldList& Fields() const override;

private:
    void ShowRun();
    void ShowRace(const RacingCtrl& race); ///< and pays for it
    void ShowCar();
    void FreeCar();
    void Next();
    void Quit();

    Ref<ui::Controller> EventType; ///< agent, racing
    Ref<ui::Controller> run;       ///< open while turns are left, else whole
    Ref<ui::Loader> SuccessLihua;  ///< fireworks
    Ref<ui::Text> text_score, text_miles;
    Ref<ui::Holder> Ggraph_mode_car;
    ui::Child<ui::Text> damage{"lab_damage.text_num"}, kill{"lab_kill.text_num"},
        headshot{"lab_headshot.text_num"}, rocket{"lab_hitrate.text_num"}, revive{"lab_re.text_num"},
        prop{"lab_prop.text_num"};
    ui::Cells<RunReward> list_reward;
    Ref<ui::Button> btn_bag, btn_next, btn_quit;

    Ref<SceneObject> car_;
};
