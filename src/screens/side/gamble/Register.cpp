/*
 * Ties the gamble's windows to their panel names, so that they can be opened by name, and attaches
 * two components to the fight panel.
 */
#include "screens/side/gamble/Register.h"

#include "core/PanelName.h"
#include "screens/side/gamble/Com_GambleGetGun.h"
#include "screens/side/gamble/GambleCounters.h"
#include "screens/side/gamble/GambleFightPanel.h"
#include "screens/side/gamble/GambleInStartWindow.h"
#include "screens/side/gamble/GambleLoseWindow.h"
#include "screens/side/gamble/GambleOutStartWindow.h"
#include "screens/side/gamble/GambleQuitConfirmWindow.h"
#include "screens/side/gamble/GambleQuitWindow.h"
#include "screens/side/gamble/GambleRounds.h"

void RegisterGambleWindows() {
    RegisterWindow<GambleOutStartWindow>(PanelName::GambleOutStartWindow);
    RegisterWindow<GambleInStartWindow>(PanelName::GambleInStartWindow);
    RegisterWindow<GambleFightPanel>(PanelName::GambleFightPanel);
    // Bound to the panel's UI path rather than to a name: both are components beside the fight
    // panel, and GambleRounds::OnCreated looks up GambleFightPanel on its own object.
    ui::RegisterBound<GambleCounters>("Fight/GambleFightPanel");
    ui::RegisterBound<GambleRounds>("Fight/GambleFightPanel");
    RegisterWindow<GambleLoseWindow>(PanelName::GambleLoseWindow);
    RegisterWindow<GambleQuitConfirmWindow>(PanelName::GambleQuitConfirmWindow);
    RegisterWindow<GambleQuitWindow>(PanelName::GambleQuitWindow);
    RegisterWindow<Com_GambleGetGun>(PanelName::Com_GambleGetGun);
}
