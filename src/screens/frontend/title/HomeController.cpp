#include "screens/frontend/title/HomeController.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/MissionId.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/Campaign.h"
#include "screens/economy/wheels/NewSpinPanel.h"

void HomeController::OnFirstFrame() {
    EngineNotifications::RaiseMissionEntitiesLoaded();
    const LoadingSceneManager& loading = *LoadingSceneManager::Instance();
    const PanelName panel = loading.panelName;
    FairyUIManager& windows = *FairyUIManager::Instance();
    if (panel == PanelName::StartPanel)
        windows.ShowPanelNew(panel);
    else
        windows.ShowMenu(panel, loading.reason);
    if (panel == PanelName::NewChoosePanel)
        OfferSpin();
}

/// After a mission of the story whose next level carries a lucky spin.
void HomeController::OfferSpin() const {
    const MissionEntity* mission = GameController::Instance()->CurMissionEntity();
    if (!mission || !Campaign::IsSpinNext(*mission))
        return;
    const MissionId id(mission->id);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::NewSpinPanel,
                                             NewSpinPanelItem{.chapter = id.chapter, .level = id.level + 1});
}
