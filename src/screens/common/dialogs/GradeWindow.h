#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Sounds.h"
#include "engine/ui/Ui.h"

class GradeWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_ok, btn_close;

    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    void Answer(UISound sound);
};
