/*
 * Handles the pause of a race. Quitting leaves the mission; continuing plays the hide transition
 * and then the countdown, whose end closes the window and lets the race go on. A countdown that is
 * interrupted starts again from its beginning.
 */
#include "screens/racing/RacingPauseWindow.h"

#include "app/audio/AudioManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/fight/results/Restart.h"

FIELDS(RacingPauseWindow, btn_quit, btn_continue, com_info, show, hide, countdown)

void RacingPauseWindow::OnAddEvent() {
    const auto sound = [this](const char* moment, UISound played) {
        // The sounds hang on moments of the transition, so they keep time with the figures.
        countdown->SetHook(moment, {this, [played] { AudioManager::Instance()->PlaySound(played); }});
    };
    for (const char* moment : {"soundStart_1", "soundStart_2", "soundStart_3"})
        sound(moment, UISound::RacingPauseCountDown);
    sound("soundStart_4", UISound::RacingUICountDown);
    show->speed = hide->speed = 1.5f;
    OnDecision(btn_quit, &RacingPauseWindow::Quit, UISound::Cancel);
    OnDecision(btn_continue, &RacingPauseWindow::Continue);
}

void RacingPauseWindow::DoShowAnimation() {
    constexpr int interstitial = 7;
    FairyUIBase::DoShowAnimation();
    QVSDKManager::Instance()->ShowAdAndVideo(interstitial);
    com_info.Show();
}

void RacingPauseWindow::Quit() {
    // Leaving can be refused; the window then stays and its buttons must work again.
    if (LeaveMission(PanelName::ActivityPanel))
        HideCurPanel();
    else
        UndoDecision();
}

void RacingPauseWindow::Continue() {
    hide->Play({this, [this] {
                    // When nothing is paused any more, there is nothing to count down to.
                    if (IsPaused())
                        CountDown();
                    else
                        GoOn();
                }});
}

/// Whoever comes back gets all of it: not in the first frame, which holds the time that he was away.
void RacingPauseWindow::OnPaused(bool paused) {
    // Only a return during the countdown matters.
    if (paused || !countdown->IsPlaying())
        return;
    countdown->Stop();
    AfterFrames(2, [this] { CountDown(); });
}

void RacingPauseWindow::GoOn() {
    DestoryCurPanel();
    GoOnFromPause();
}
