/*
 * Ties the leaderboard screens to the names by which they are opened: one row class under its
 * component address, five windows under their PanelName. It has to run before a panel is asked for
 * by one of these names.
 */
#include "screens/leaderboards/Register.h"

#include "core/PanelName.h"
#include "screens/leaderboards/CountryWindow.h"
#include "screens/leaderboards/NewrankPanel.h"
#include "screens/leaderboards/RenameWindow.h"
#include "screens/leaderboards/TouxiangWindow.h"
#include "screens/leaderboards/UserDetailWindow.h"

void RegisterLeaderboards() {
    ui::RegisterClass<lab_rankpart>("UI/lab_rankpart");
    RegisterWindow<NewrankPanel>(PanelName::NewrankPanel);
    RegisterWindow<UserDetailWindow>(PanelName::UserDetailWindow);
    RegisterWindow<RenameWindow>(PanelName::RenameWindow);
    RegisterWindow<CountryWindow>(PanelName::CountryWindow);
    RegisterWindow<TouxiangWindow>(PanelName::TouxiangWindow);
}
