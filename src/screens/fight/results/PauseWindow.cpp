#include "screens/fight/results/PauseWindow.h"

#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "screens/fight/briefing/MissionInfo.h"
#include "screens/fight/results/Restart.h"

FIELDS(PauseWindow, btn_continue, btn_restart, restart_price, btn_quit, text_title, com_info, show, hide)

void PauseWindow::OnAddEvent() {
    btn_continue->clicked.Set({this, [this] { Decide(UISound::Click, &PauseWindow::Continue); }});
    btn_restart->clicked.Set({this, [this] { Decide(UISound::Click, &PauseWindow::Restart); }});
    btn_quit->clicked.Set({this, [this] { Decide(UISound::Cancel, &PauseWindow::Quit); }});
    for (ui::Transition* each : {show.Get(), hide.Get()}) {
        each->isInRealTime = true;
        each->speed = 1.5f;
    }
}

void PauseWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    isDecided_ = false;
    hide->Stop();
    show->Play();
    text_title->SetText(TranslateText("pause_title"));
    restart_price->SetText("-" + std::to_string(RestartCosts));
    ShowMissionInfo(*com_info);
}

void PauseWindow::DoHideAnimation() {
    hide->Play({this, [this] { FairyUIBase::DoHideAnimation(); }});
}

void PauseWindow::Decide(UISound sound, void (PauseWindow::*action)()) {
    if (std::exchange(isDecided_, true) || LoadingSceneManager::IsLoading())
        return;
    AudioManager::Instance()->PlaySound(sound);
    (this->*action)();
}

void PauseWindow::Continue() {
    HideCurPanel();
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Sniping);
}

void PauseWindow::Restart() { isDecided_ = RestartMission(); }

void PauseWindow::Quit() {
    HideCurPanel();
    LeaveMission(PanelName::NewChoosePanel);
}
