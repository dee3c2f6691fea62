#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Weapons.h"

/// Before a fight that is meant for another class of weapon: on all the same, to the library, or back.
class WeaponTipPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void StartAnyway();
    void GoToLibrary();

    Ref<ui::Button> btn_quit, btn_arsenal, btn_strat;
    Ref<ui::Controller> wanted;

    WeaponTipWindowItem item_;
};
