#pragma once

#include "app/ui/FairyUIBase.h"

/// The player has left a match, and lost it. Leads back to the lobby.
class PvpDisconnectedWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    void Leave();

    Ref<ui::Button> btn_close;
};
