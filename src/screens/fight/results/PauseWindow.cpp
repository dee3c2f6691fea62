#include "screens/fight/results/PauseWindow.h"

#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/story/MainController.h"
#include "screens/fight/results/Restart.h"

FIELDS(PauseWindow, btn_continue, btn_restart, restart_price, btn_quit, text_title, text_title1, text_desc,
       lab_com, show, hide)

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
    ShowTexts();
}

void PauseWindow::ShowTexts() {
    const MainController* story = MainController::Instance.Get();
    if (!story || !story->levelEntity)
        return;
    const LevelEntity& level = *story->levelEntity;
    const WantedManEntity* wanted = ConfigManager::Instance()->GetWantedManEntity(level.wantedManId);
    text_title1->SetText(TranslateText(level.id + "_name"));
    text_desc->SetText(TranslateText(level.id + "_desc"));
    lab_com->SetVisible(wanted && !wanted->npcphoto.empty());
    if (lab_com->IsVisible())
        lab_com->SetIcon(wanted->npcphoto);
}

void PauseWindow::DoHideAnimation() {
    hide->Play({this, [this] { FairyUIBase::DoHideAnimation(); }});
}

void PauseWindow::Decide(UISound sound, void (PauseWindow::*action)()) {
    if (std::exchange(isDecided_, true))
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
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::None);
    LoadingSceneManager::LoadUI(PanelName::NewChoosePanel);
}
