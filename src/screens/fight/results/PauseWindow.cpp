/*
 * Offers to go on, to begin anew or to leave. The first press is taken as the decision, so Restart
 * and Quit have to undo it when RestartMission or LeaveMission answers false; otherwise the
 * buttons would stay dead.
 */
#include "screens/fight/results/PauseWindow.h"

#include "app/ModeRules.h"
#include "rules/services/QVSDKManager.h"
#include "screens/fight/results/Restart.h"

FIELDS(PauseWindow, btn_continue, btn_restart, btn_quit, restart_price, com_info, show, hide)

void PauseWindow::OnAddEvent() {
    OnDecision(btn_continue, &PauseWindow::Continue);
    OnDecision(btn_restart, &PauseWindow::Restart);
    OnDecision(btn_quit, &PauseWindow::Quit, UISound::Cancel);
    show->speed = hide->speed = 1.5f;
}

void PauseWindow::DoShowAnimation() {
    constexpr int interstitial = 7;
    FairyUIBase::DoShowAnimation();
    QVSDKManager::Instance()->ShowAdAndVideo(interstitial);
    const std::optional<int> price = RestartPrice(RestartFrom::Pause);
    btn_restart->SetVisible(price && IsPaused()); // there is nothing to begin anew before the fight
    // An empty optional is never greater than 0, so neither a free restart nor a missing one shows
    // a price.
    restart_price->SetVisible(price > 0);
    restart_price->SetText(-price.value_or(0));
    com_info.Show();
}

void PauseWindow::Continue() {
    HideCurPanel();
    GoOnFromPause();
}

void PauseWindow::Restart() {
    if (!RestartMission(RestartFrom::Pause))
        UndoDecision();
}

void PauseWindow::Quit() {
    if (LeaveMission(ModeRules::Current().quitsTo))
        HideCurPanel();
    else
        UndoDecision();
}
