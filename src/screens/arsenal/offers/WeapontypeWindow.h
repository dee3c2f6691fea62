#pragma once

#include "app/ui/FairyUIBase.h"

/// Before a duel, to one who holds a special weapon: duels are fought with rifles.
class WeapontypeWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override {}
    const FieldList& Fields() const override;

private:
    void GoToLibrary();

    Ref<ui::Button> btn_quxiao, btn_shenji;
    Ref<ui::Transition> close;
};
