/*
 * Ties the windows of a run to their panel names, and one card class to its UI component. It has
 * to run before the first of these panels is shown or the first card is built.
 */
#include "screens/agent/Register.h"

#include "core/PanelName.h"
#include "screens/agent/ActivityWarningWindow.h"
#include "screens/agent/ActivityWindow.h"
#include "screens/agent/AgentFailedWindow.h"
#include "screens/agent/AgentPauseWindow.h"
#include "screens/agent/AgentSuccessWindow.h"
#include "screens/agent/AirDropWindow.h"
#include "screens/agent/BagWindow.h"
#include "screens/agent/cards/ActivityRandomWindow.h"

void RegisterAgentWindows() {
    // ActivityRandomWindow casts list cells and freshly built components to this class; without
    // the entry those casts would fail.
    ui::RegisterClass<ActivityCardItem>("Fight/ActivityCardItem");
    RegisterWindow<ActivityRandomWindow>(PanelName::ActivityRandomWindow);
    RegisterWindow<ActivityWarningWindow>(PanelName::ActivityWarningWindow);
    RegisterWindow<ActivityWindow>(PanelName::ActivityWindow);
    RegisterWindow<AgentFailedWindow>(PanelName::AgentFailedWindow);
    RegisterWindow<AgentPauseWindow>(PanelName::AgentPauseWindow);
    RegisterWindow<AgentSuccessWindow>(PanelName::AgentSuccessWindow);
    RegisterWindow<AirDropWindow>(PanelName::AirDropWindow);
    RegisterWindow<BagWindow>(PanelName::BagWindow);
}
