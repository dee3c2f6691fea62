#pragma once

#include "app/ui/FairyUIBase.h"

/// Presents a weapon that was won, while the game stands still. One that is owned turns into coins before the
/// player's eyes.
class Com_GambleGetGun : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Switch();
    void GoOn();

    Ref<ui::Controller> ownedType;
    Ref<ui::Transition> showVIP, showNormal;
    Ref<ui::Loader> gloader_gun;
    Ref<ui::Text> text_gun, text_tier;
};
