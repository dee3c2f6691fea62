/*
 * Ties the refill windows for diamonds, coins, energy and tickets to their panel names, so that
 * they can be shown by name; energy has two, a short question and a full window.
 */
#include "screens/economy/refills/Register.h"

#include "core/PanelName.h"
#include "screens/economy/refills/DiamondWindow.h"
#include "screens/economy/refills/MoneyWindow.h"
#include "screens/economy/refills/PowerAddWindow.h"
#include "screens/economy/refills/PowerWindow.h"
#include "screens/economy/refills/TicketWindow.h"

void RegisterRefills() {
    RegisterWindow<DiamondWindow>(PanelName::DiamondWindow);
    RegisterWindow<MoneyWindow>(PanelName::MoneyWindow);
    RegisterWindow<PowerAddWindow>(PanelName::PowerAddWindow);
    RegisterWindow<PowerWindow>(PanelName::PowerWindow);
    RegisterWindow<TicketWindow>(PanelName::TicketWindow);
}
