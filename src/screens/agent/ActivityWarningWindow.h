#pragma once

#include "app/ui/FairyUIBase.h"

/// The player's gear is too weak for a region. He can look at the others, dress better, or go all the same.
/// Where only his attack is, he is led to the weapons: gear adds little to it.
class ActivityWarningWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct Demand : ui::View {
        Ref<ui::Text> rext_icon, text_power;
        Ref<ui::Loader> icon;
        Ref<ui::Controller> state; ///< ready, lacks
        const FieldList& Fields() const;
    };
    void Refresh();
    void StepLeft();
    void StepRight();
    void GoToRemedy();

    Ref<ui::Text> text_info, text_level;
    Ref<ui::Button> btn_quxiao, btn_shenji, btn_you, btn_zuo, btn_continue;
    ui::Cells<Demand> list_infoAtt;
    Ref<ui::Controller> remedy;
    Ref<ui::Transition> calls, close;
    int region_ = 1;
};
