/*
 * Registers the windows and list cells used during a match, and fills the PvpSigns hooks with
 * calls to the HUD. Gameplay code can so report scores, time, warnings and kills without knowing
 * any screen. ToHud looks the panel up at each call, so the hooks can be set before a panel
 * exists.
 */
#include "screens/pvp/match/Register.h"

#include "core/PanelName.h"
#include "gameplay/pvp/PvpSigns.h"
#include "screens/pvp/match/PvpAccomplishWindow.h"
#include "screens/pvp/match/PvpDisconnectedWindow.h"
#include "screens/pvp/match/PvpLableItem.h"
#include "screens/pvp/match/PvpScoreInfoPanel.h"
#include "screens/pvp/match/PvpSoloGetScoreWindow.h"
#include "screens/pvp/match/PvpTabWindow.h"

namespace {

/// Passes a call on while the window of the match stands.
template <auto Operation, class... Args> void ToHud(Args... args) {
    // News that comes while there is no panel is dropped, not kept for later.
    if (PvpScoreInfoPanel::Instance)
        (PvpScoreInfoPanel::Instance.Get()->*Operation)(args...);
}

} // namespace

void RegisterMatchWindows() {
    // ShowBothTeams and PvpLableItem cast their cells to these two classes.
    ui::RegisterClass<PvpLableItem>("Common/PvpLableItem");
    ui::RegisterClass<PvpEndPlayerInfo>("Common/PvpEndPlayerInfo");
    RegisterWindow<PvpScoreInfoPanel>(PanelName::PvpScoreInfoPanel);
    RegisterWindow<PvpSoloGetScoreWindow>(PanelName::PvpSoloGetScoreWindow);
    RegisterWindow<PvpTabWindow>(PanelName::PvpTabWindow);
    RegisterWindow<PvpAccomplishWindow>(PanelName::PvpAccomplishWindow);
    RegisterWindow<PvpDisconnectedWindow>(PanelName::PvpDisconnectedWindow);
    PvpSigns::showScore = ToHud<&PvpScoreInfoPanel::RefreshInfo>;
    PvpSigns::showTime = ToHud<&PvpScoreInfoPanel::RefreshTextDesc>;
    PvpSigns::warn = ToHud<&PvpScoreInfoPanel::ShowWarningText>;
    // The argument types are spelt out so that both players pass through by reference, as
    // ShowKillListItem takes them.
    PvpSigns::showKill = ToHud<&PvpScoreInfoPanel::ShowKillListItem, const Player&, const Player&, PvpCamp>;
    PvpSigns::showProtection = ToHud<&PvpScoreInfoPanel::ShowBarInvincible>;
}
