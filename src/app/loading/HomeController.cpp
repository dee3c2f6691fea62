/*
 * Opens the windows of the menus on the first frame and, when the level chooser is shown, may
 * offer the lucky spin. It first reports the scene as loaded, which LoadingController waits for,
 * then shows the panel that LoadingSceneManager was told to open.
 */
#include "app/loading/HomeController.h"

#include "app/GameController.h"
#include "app/UpperFloors.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"

using enum PanelName;

void HomeController::OnFirstFrame() {
    EngineNotifications::RaiseMissionEntitiesLoaded();
    FairyUIManager& windows = *FairyUIManager::Instance();
    windows.ShowPanelNew(CommonBgPanel);
    windows.ShowPanelNew(ZhuangtaiWindow);
    const PanelName panel = LoadingSceneManager::Instance()->panelName;
    // When the wanted panel cannot be shown, StartPanel takes its place.
    if (!windows.ShowPanelNew(panel))
        windows.ShowPanelNew(StartPanel);
    else if (panel == NewChoosePanel)
        OfferSpin();
}

/// After a mission of the story whose next level carries a lucky spin.
void HomeController::OfferSpin() const {
    const GameController& game = *GameController::Instance();
    const MissionEntity* mission = game.CurMissionEntity();
    if (!mission || game.missionType != MissionType::Main ||
        FairyUIManager::Instance()->uiType != SelectType::Main)
        return;
    const MissionId id(mission->id);
    // A mission at MaxLevelCount has no next level, so next stays null and no spin is offered.
    const MissionEntity* next = id.level < ConstsHelper::MaxLevelCount
                                    ? ConfigManager::Instance()->GetMissionEntity(id.chapter, id.level + 1)
                                    : nullptr;
    // The spin stands on the row of the next level, but the other two tests ask about the current
    // mission: after level 4, getSpin is read from level 5 and the window gets level 5.
    if (!next || next->getSpin.empty() || !PlayerPrefsMgr::GetSpinisOver_Home(*mission) ||
        !UpperFloors::Get().IsMissionPassed(*mission))
        return;
    NewSpinPanelItem item;
    item.chapter = id.chapter;
    item.level = id.level + 1;
    FairyUIManager::Instance()->ShowPanelNew(NewSpinPanel, item);
}
