/*
 * Announces on the scene's first frame that the mission entities are loaded, then opens the window
 * the loading manager names: the title by itself, any other through ShowMenu with its reason and
 * payload.
 */
#include "screens/frontend/title/HomeController.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"

void HomeController::OnFirstFrame() {
    EngineNotifications::RaiseMissionEntitiesLoaded();
    const LoadingSceneManager& loading = *LoadingSceneManager::Instance();
    const PanelName panel = loading.panelName;
    FairyUIManager& windows = *FairyUIManager::Instance();
    if (panel == PanelName::StartPanel)
        windows.ShowPanelNew(panel);
    else
        windows.ShowMenu(panel, loading.reason, loading.payload);
}
