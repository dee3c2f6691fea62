/*
 * Registers the library's two windows under the panel names by which they are opened.
 */
#include "screens/arsenal/library/Register.h"

#include "core/PanelName.h"
#include "screens/arsenal/library/ArsenalPanel.h"
#include "screens/arsenal/library/WuqikuPanel.h"

void RegisterWeaponLibrary() {
    RegisterWindow<ArsenalPanel>(PanelName::ArsenalPanel);
    RegisterWindow<WuqikuPanel>(PanelName::WuqikuPanel);
}
