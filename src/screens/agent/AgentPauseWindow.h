#pragma once

#include "app/ui/FairyUIBase.h"

/// While a run stands still.
class AgentPauseWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Continue();

    Ref<ui::Button> btn_quit, btn_continue, btn_bag;
    ui::Child<ui::Text> lab_text_title{"com_info.text_title"}, text_desc{"com_info.text_desc"};
    ui::Child<ui::Loader> photo{"com_info.lab_com.icon"};
    Ref<ui::Transition> show, hide;
};
