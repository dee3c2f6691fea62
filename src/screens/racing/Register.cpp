/*
 * Ties the racing windows to their panel names. ScoreTip is registered as a view instead, having
 * no panel name of its own here.
 */
#include "screens/racing/Register.h"

#include "core/PanelName.h"
#include "screens/racing/RacingFightPanel.h"
#include "screens/racing/RacingGaragePanel.h"
#include "screens/racing/RacingPauseWindow.h"

void RegisterRacingWindows() {
    RegisterWindow<RacingFightPanel>(PanelName::RacingFightPanel);
    RegisterWindow<RacingGaragePanel>(PanelName::RacingGaragePanel);
    RegisterWindow<RacingPauseWindow>(PanelName::RacingPauseWindow);
    ui::RegisterView<ScoreTip>();
}
