#include "screens/pvp/JingjichangPanel.h"

FIELDS(JingjichangPanel, btn_return, btn_wuqiku, btn_game, btn_level)

void JingjichangPanel::OnAddEvent() {
    OnClick(btn_return, &JingjichangPanel::HideCurPanel, UISound::Cancel);
    OnClick(btn_wuqiku, [] { ShowPanel(PanelName::WuqikuPanel); });
    OnClick(btn_game, [] {
        ShowPanel(PanelName::FightingPanel);
        ShowPanel(PanelName::KillNodePanel);
    });
    OnClick(btn_level, [] { ShowPanel(PanelName::GradeWindow); });
}
