#include "screens/frontend/title/HomeController.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/MissionsManager.h"

using enum PanelName;

void HomeController::OnFirstFrame() {
    EngineNotifications::RaiseMissionEntitiesLoaded();
    const PanelName panel = LoadingSceneManager::Instance()->panelName;
    if (!WindowClasses().contains(panel) || panel == StartPanel)
        return ShowTitle();
    FairyUIManager& windows = *FairyUIManager::Instance();
    for (const PanelName shown : {CommonBgPanel, ZhuangtaiWindow, panel})
        windows.ShowPanelNew(shown);
    if (panel == NewChoosePanel)
        OfferSpin();
}

/// It has a view of its own, and the background of the menus would cover it.
void HomeController::ShowTitle() const {
    FairyUIManager& windows = *FairyUIManager::Instance();
    for (const PanelName above : {CommonBgPanel, ZhuangtaiWindow})
        if (windows.PanelIsShow(above))
            windows.HidePanelNew(above);
    windows.ShowPanelNew(StartPanel);
}

/// After a mission of the story whose next level carries a lucky spin.
void HomeController::OfferSpin() const {
    const GameController& game = *GameController::Instance();
    const MissionEntity* mission = game.CurMissionEntity();
    if (!mission || game.missionType != MissionType::Main ||
        FairyUIManager::Instance()->uiType != SelectType::Main)
        return;
    const MissionId id(mission->id);
    const MissionEntity* next = id.level < ConstsHelper::MaxLevelCount
                                    ? ConfigManager::Instance()->GetMissionEntity(id.chapter, id.level + 1)
                                    : nullptr;
    if (!next || next->getSpin.empty() || !PlayerPrefsMgr::GetSpinisOver_Home(*mission) ||
        !MissionsManager::Instance()->CheckMissionPass(mission->id))
        return;
    FairyUIManager::Instance()->ShowPanelNew(NewSpinPanel,
                                             NewSpinPanelItem{.chapter = id.chapter, .level = id.level + 1});
}
