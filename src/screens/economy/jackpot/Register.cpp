/*
 * Ties the jackpot window and its description window to the panel names under which they are
 * shown.
 */
#include "screens/economy/jackpot/Register.h"

#include "core/PanelName.h"
#include "screens/economy/jackpot/DescWindow.h"
#include "screens/economy/jackpot/JackPotWindow.h"

void RegisterJackpotWindows() {
    RegisterWindow<JackPotWindow>(PanelName::JackPotWindow);
    RegisterWindow<DescWindow>(PanelName::DescWindow);
}
