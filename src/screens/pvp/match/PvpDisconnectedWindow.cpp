#include "screens/pvp/match/PvpDisconnectedWindow.h"

#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"

FIELDS(PvpDisconnectedWindow, btn_close)

void PvpDisconnectedWindow::OnAddEvent() { OnClick(btn_close, &PvpDisconnectedWindow::Leave); }

/// A match that was left while it loaded has to arrive first.
void PvpDisconnectedWindow::Leave() {
    if (LoadingSceneManager::IsLoading())
        return;
    HideCurPanel();
    LoadingSceneManager::LoadUI(PanelName::PVPPanel);
}
