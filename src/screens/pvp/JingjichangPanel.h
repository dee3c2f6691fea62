/*
 * Declares a window of four buttons and two pictures, which are found by path inside their parts.
 */
#pragma once

#include "app/ui/FairyUIBase.h"

/// A small menu of the arena.
class JingjichangPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_return, btn_wuqiku, btn_game, btn_level;
    ui::Child<ui::Loader> duel{"duel.picture"}, teams{"teams.picture"};
};
