/*
 * Makes the map's parts and windows known to the interface, so that views can be built from their
 * files and windows shown by their PanelName.
 */
#include "screens/frontend/map/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/map/ChoosePanel.h"
#include "screens/frontend/map/LevelWarnings.h"
#include "screens/frontend/map/NewChoosePanel.h"

void RegisterMap() {
    // MapSheet::Build casts what it builds to this class, so this registration must come first.
    ui::RegisterClass<Com_mappart>(Com_mappart::File);
    ui::RegisterClass<Com_mappart_Ex>(Com_mappart_Ex::File);
    ui::RegisterView<Com_mappart::SideMark>();
    ui::RegisterView<MapSheet::Road>();
    RegisterWindow<ChoosePanel>(PanelName::ChoosePanel);
    RegisterWindow<NewChoosePanel>(PanelName::NewChoosePanel);
    RegisterWindow<LevelTipPanel>(PanelName::LevelTipPanel);
    RegisterWindow<LevelEquipTipWindow>(PanelName::LevelEquipTipWindow);
}
