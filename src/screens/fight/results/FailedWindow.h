#pragma once

#include "app/ui/FairyUIBase.h"

/// A mission was lost, and its mode says why. Then again for energy, or back. While one way out is taken, the
/// others do nothing. What could help comes with the press on another try.
class FailedWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    static void ReportLoss();
    void TryAgain();
    void Quit();
    void ShowWays();
    void TypeReason(const std::string& reason);

    Ref<ui::Text> text_failure;
    Ref<ui::Button> btn_quit, btn_shengji, btn_restart;
    ui::Child<ui::Group> restart_price{"btn_restart.price"};
    Ref<ui::Controller> ways; ///< some; two without the upgrade; one when there is nothing but another try
    Ref<ui::Transition> show;
};
