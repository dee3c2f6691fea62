#include "screens/fight/signs/Register.h"

#include "screens/fight/signs/KillNodePanel.h"

void RegisterFightSigns() { RegisterWindow<KillNodePanel>(PanelName::KillNodePanel); }
