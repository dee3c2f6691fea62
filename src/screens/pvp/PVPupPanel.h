#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Modes.h"
#include "screens/pvp/LabPvpScoreItem.h"

/// The ladder of ranks and what they pay. After a match the player's marker goes from the old score to the
/// new one, and the way leads back to the lobby; opened from there it just stands.
class PVPupPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    LabPvpScoreItem& Rung(int index) const;
    void ScrollTo(int score) const;
    void Climb();
    void Arrive() { btn_next->SetVisible(true); }
    void Collect();

    Ref<ui::Button> btn_return, btn_next;
    Ref<ui::List> list_info;
    PVPupPanelItem panelItem_;
};
