#pragma once

#include "engine/ui/Ui.h"

class PlayerController;

/// Health, armour and warnings in the fight's window.
class StatusBars : public Component {
public:
    void Begin(); ///< at every show

    void OnCreated() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

    /// Widths in points; they grow with what the player can have.
    static float GetSize(float maxHp);
    static float GetArmorSize(float maxShield);

private:
    void PlayerInjured();
    void RaiseHpAdd();
    void UpdateArmor();
    void PlayerReviveCallBack(float share);
    void PlayerDead(bool play);
    void BehaviorAblePanic();
    void BehaviorAbleNotKill();
    void TimeRunsShort();

    void UpdateHpshow();
    void ShowHealth(const PlayerController& player);
    void ShowArmour(const PlayerController& player);
    void Warn(std::string_view textId);

    // Effects, which live while they show.
    void Hold(std::string_view name, ui::Holder& holder);
    static void Show(ui::Holder& holder, bool show);
    Routine Flash(Ref<ui::Holder> holder, double seconds); ///< of real time

    bool AmeBroke = false; ///< in this show
    ui::Child<ui::ProgressBar> img_xuetiao{"bar_hp"};
    ui::Child<ui::Text> img_xuetiao_title{"bar_hp.title"}, text_warning{"text_warning.text_warning"};
    ui::Child<ui::Controller> tight{"bar_hp.state"};
    Ref<ui::ProgressBar> bar_armor, bar_invincible;
    Ref<ui::Holder> graph_hpeffect_1, graph_hpeffect_2, graph_fulleffect, graph_breakeffect;
    Ref<ui::Controller> armor;
    Ref<ui::Transition> trans_warning, trans_injured, trans_died;
};
