/*
 * Puts a model into each of the two pictures and leads the buttons to their windows. The game
 * button opens two, FightingPanel first and then KillNodePanel.
 */
#include "screens/pvp/JingjichangPanel.h"

#include "core/PanelName.h"

FIELDS(JingjichangPanel, btn_return, btn_wuqiku, btn_game, btn_level, duel, teams)

void JingjichangPanel::OnAddEvent() {
    duel->SetIcon("model://pair/pvp/Duel");
    teams->SetIcon("model://team/pvp/Teams");
    OnClick(btn_return, &JingjichangPanel::HideCurPanel, UISound::Cancel);
    OnClick(btn_wuqiku, [] { ShowPanel(PanelName::WuqikuPanel); });
    OnClick(btn_game, [] {
        ShowPanel(PanelName::FightingPanel);
        ShowPanel(PanelName::KillNodePanel);
    });
    OnClick(btn_level, [] { ShowPanel(PanelName::GradeWindow); });
}
