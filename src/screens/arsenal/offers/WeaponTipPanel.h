#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

struct WeaponTipWindowItem {
    PanelAction yesAction{}; ///< begins the level all the same
    WeaponClassify classify = WeaponClassify::Sniper;
};

/// Before a level that is meant for another class of weapon: on all the same, to the library, or back.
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
