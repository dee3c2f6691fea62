/*
 * Ties UI component paths to the classes that drive them, and panel names to window classes, for
 * the screens around a match. List renderers cast their cells to these classes, and other code
 * opens the windows by name alone, so both have to be registered before the first of them is
 * shown.
 */
#include "screens/pvp/Register.h"

#include "core/PanelName.h"
#include "screens/pvp/AnnoWindow.h"
#include "screens/pvp/JingjichangPanel.h"
#include "screens/pvp/PVPPanel.h"
#include "screens/pvp/PVPupPanel.h"
#include "screens/pvp/PvpLevelUpPanel.h"
#include "screens/pvp/PvpMatchingWindow.h"
#include "screens/pvp/PvpMissionBiefingPanel.h"
#include "screens/pvp/PvpRankAwardWindow.h"
#include "screens/pvp/PvpRankWindow.h"
#include "screens/pvp/PvpShopBuyTipWindow.h"
#include "screens/pvp/PvpShopItem.h"
#include "screens/pvp/PvpShopPanel.h"

void RegisterPvpWindows() {
    // One class serves both mode buttons.
    ui::RegisterClass<PvpModeListItem>("UI/btn_danren");
    ui::RegisterClass<PvpModeListItem>("UI/btn_duoren");
    // PvpShopPanel casts its cells to this class, so path and class have to agree.
    ui::RegisterClass<PvpShopItem>("UI/PvpShopItem");
    ui::RegisterClass<LabPvpScoreItem>("UI/Lab_PvpScore");
    ui::RegisterClass<PvpRankListItem>("UI/lable_rankItem");
    ui::RegisterClass<PvpRankRewardListItem>("UI/list_award");

    // PvpDisconnectedWindow leads back here by this name.
    RegisterWindow<PVPPanel>(PanelName::PVPPanel);
    RegisterWindow<PvpMatchingWindow>(PanelName::PvpMatchingWindow);
    RegisterWindow<PvpMissionBiefingPanel>(PanelName::PvpMissionBiefingPanel);
    RegisterWindow<PvpShopPanel>(PanelName::PvpShopPanel);
    RegisterWindow<PvpShopBuyTipWindow>(PanelName::PvpShopBuyTipWindow);
    // PvpAccomplishWindow opens this one with the ladder payload it has filled.
    RegisterWindow<PVPupPanel>(PanelName::PVPupPanel);
    RegisterWindow<AnnoWindow>(PanelName::AnnoWindow);
    RegisterWindow<JingjichangPanel>(PanelName::JingjichangPanel);
    RegisterWindow<PvpLevelUpPanel>(PanelName::PvpLevelUpPanel);
    RegisterWindow<PvpRankAwardWindow>(PanelName::PvpRankAwardWindow);
    RegisterWindow<PvpRankWindow>(PanelName::PvpRankWindow);
}
