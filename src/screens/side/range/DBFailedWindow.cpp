/*
 * Hides the fight's panels when a round at the range is lost, then leads back to the activities or
 * loads the scene again.
 */
#include "screens/side/range/DBFailedWindow.h"

#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "screens/fight/results/Restart.h"

FIELDS(DBFailedWindow, btn_quit, btn_restart)

void DBFailedWindow::OnAddEvent() {
    OnDecision(btn_quit, [this] {
        if (!LeaveMission(PanelName::ActivityPanel))
            UndoDecision();
    });
    OnDecision(btn_restart, &DBFailedWindow::Restart);
}

void DBFailedWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    for (const PanelName window :
         {PanelName::FightingPanel, PanelName::KillNodePanel, PanelName::HuodongTipInfoPanel})
        HidePanel(window);
    AudioManager::Instance()->PlaySound(UISound::Fail);
}

void DBFailedWindow::Restart() {
    // While a load is under way no second one is started; the decision is freed and the window
    // stays.
    if (LoadingSceneManager::IsLoading())
        return UndoDecision();
    HideCurPanel();
    LoadingSceneManager::LoadScene();
}
