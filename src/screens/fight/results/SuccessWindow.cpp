#include "screens/fight/results/SuccessWindow.h"

#include "app/audio/AudioManager.h"
#include "gameplay/missions/settlement/MissionExit.h"
#include "gameplay/missions/story/MainController.h"
#include "rules/progress/MissionsManager.h"

FIELDS(SuccessWindow, text_get, text_cash, gloader_rewardicon, sucessLihua, list_otherGet, btn_next, show)

namespace {

constexpr float SecondsBetweenLines = 0.6f, CountSeconds = 0.8f;
constexpr float FirstDaysSpeed = 1.5f; ///< until story level 1-4 is passed

} // namespace

void SuccessWindow::OnAddEvent() {
    list_otherGet->SetRenderer({this, &SuccessWindow::ShowLine});
    btn_next->clicked.Set({this, &SuccessWindow::Next});
    sucessLihua->Animate("ui://UISpine/SuccessLihua", "yanhua", true);
}

void SuccessWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    StopRoutines(); // of the victory before
    isLeaving_ = false;
    show->speed = MissionsManager::Instance()->CheckMissionPass(1, 4) ? 1 : FirstDaysSpeed;
    show->Play();
    const MissionCtrl* mission = MissionCtrl::Current();
    settlement_ = mission ? Settlement::Of(*mission) : Settlement();
    if (mission)
        settlement_.Pay(*mission);
    AudioManager::Instance()->PlaySound(UISound::Win);

    const bool isToken = settlement_.currency == ItemType::Token;
    text_cash->SetText(TranslateText(isToken ? "pvp_shop_title05" : "pvp_shop_title02"));
    gloader_rewardicon->SetIcon(isToken ? "ui://itrw55czobhd1si4pt9" : "ui://itrw55czovpf1si4oil");
    shown_ = settlement_.base;
    text_get->SetText("+" + std::to_string(shown_));
    list_otherGet->SetCount(static_cast<int>(settlement_.lines.size()));
}

void SuccessWindow::ShowLine(int index, ui::Group& line) {
    const Settlement::Line& entry = settlement_.lines[static_cast<std::size_t>(index)];
    line.Get<ui::Text>("text_title").SetText(TranslateText(entry.text ? entry.text : "success_bonus"));
    line.Get<ui::Text>("text_count").SetText("+" + std::to_string(entry.amount));
    line.SetVisible(false);
    Start(BringIn(index, &line));
}

Routine SuccessWindow::BringIn(int index, Ref<ui::Group> line) {
    co_await Seconds(SecondsBetweenLines * static_cast<float>(index));
    if (!line)
        co_return;
    line->SetVisible(true);
    line->Get<ui::Transition>("show").Play();
    ui::Tween::StopAll(*text_get);
    const int from =
        std::exchange(shown_, shown_ + settlement_.lines[static_cast<std::size_t>(index)].amount);
    ui::Tween::Run(static_cast<float>(from), static_cast<float>(shown_), CountSeconds)
        .For(*text_get)
        .OnStep({this, [this](ui::Tween& tween) {
                     text_get->SetText("+" + std::to_string(static_cast<int>(tween.Value())));
                 }});
}

void SuccessWindow::Next() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    MainController* story = MainController::Instance.Get();
    if (!story || !story->missionEntity || std::exchange(isLeaving_, true))
        return;
    const MissionEntity& mission = *story->missionEntity;
    Start(HideSoon());
    story->SetCurMissionState(MissionState::None);
    LeaveWonMission(mission);
}

Routine SuccessWindow::HideSoon() {
    co_await Seconds(1);
    HideCurPanel();
}
