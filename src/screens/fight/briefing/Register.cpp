/*
 * Registers three windows, the mission briefing and two CG panels, each under the PanelName
 * constant of the same name.
 */
#include "screens/fight/briefing/Register.h"

#include "core/PanelName.h"
#include "screens/fight/briefing/CGMaskPanel.h"
#include "screens/fight/briefing/CGPanel.h"
#include "screens/fight/briefing/MissionBiefingPanel.h"

void RegisterBriefing() {
    RegisterWindow<MissionBiefingPanel>(PanelName::MissionBiefingPanel);
    RegisterWindow<CGMaskPanel>(PanelName::CGMaskPanel);
    RegisterWindow<CGPanel>(PanelName::CGPanel);
}
