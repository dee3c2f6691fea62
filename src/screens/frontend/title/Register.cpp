/*
 * Makes the scene component available by its name, and the title window by its panel name.
 */
#include "screens/frontend/title/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/title/HomeController.h"
#include "screens/frontend/title/StartPanel.h"

void RegisterTitle() {
    RegisterComponent<HomeController>("HomeController");
    RegisterWindow<StartPanel>(PanelName::StartPanel);
}
