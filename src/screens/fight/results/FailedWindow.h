#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// A mission was lost: why, the first time; later what would help. Then again for one energy, or back.
class FailedWindow : public FairyUIBase {
public:
    Ref<ui::Text> text_title, text_failure;
    Ref<ui::Button> btn_quit, btn_shengji, btn_restart;
    Ref<ui::Group> Guide_Hand;
    ui::Child<ui::Text> restart_price{"btn_restart.price.title"};
    Ref<ui::Controller> ways; ///< one when there is nothing but another try
    Ref<ui::Transition> show, point;

    void OnAddEvent() override;
    void OnLanguageChange() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    std::string Reason() const;
    void TypeReason(const std::string& reason);
};
