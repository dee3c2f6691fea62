/*
 * Ties the windows of a won, a lost and a paused mission to their panel names, one call for each.
 */
#include "screens/fight/results/Register.h"

#include "core/PanelName.h"
#include "screens/fight/results/FailedWindow.h"
#include "screens/fight/results/PauseWindow.h"
#include "screens/fight/results/SuccessWindow.h"

void RegisterResults() {
    RegisterWindow<SuccessWindow>(PanelName::SuccessWindow);
    RegisterWindow<FailedWindow>(PanelName::FailedWindow);
    RegisterWindow<PauseWindow>(PanelName::PauseWindow);
}
