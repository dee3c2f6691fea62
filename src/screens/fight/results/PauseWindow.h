#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Sounds.h"
#include "engine/ui/Ui.h"

/// While the fight stands still: on, again for one energy, or back. The first button decides.
class PauseWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_continue, btn_restart, btn_quit;
    ui::Child<ui::Text> text_title{"box.text_title"};
    Ref<ui::Group> com_info;
    ui::Child<ui::Text> restart_price{"btn_restart.price.title"};
    Ref<ui::Transition> show, hide;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void Decide(UISound sound, void (PauseWindow::*action)());
    void Continue();
    void Restart();
    void Quit();

    bool isDecided_ = false;
};
