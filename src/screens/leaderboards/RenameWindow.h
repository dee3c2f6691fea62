#pragma once

#include "app/ui/FairyUIBase.h"

/// Where the player writes his name. The host's account keeps it; one that it refuses stays in the line.
class RenameWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(hide); }
    const FieldList& Fields() const override;

private:
    void Rename();

    Ref<ui::Button> btn_ok, btn_close;
    Ref<ui::TextInput> input_name;
    Ref<ui::Transition> hide;
};
