#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks whether diamonds are to be changed into energy, and goes whatever the answer.
class PowerAddWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void OnLanguageChange() override;
    const FieldList& Fields() const override;

private:
    void Buy();

    Ref<ui::Text> text_info;
    Ref<ui::Button> btn_ok, btn_quit;
};
