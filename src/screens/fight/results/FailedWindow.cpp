#include "screens/fight/results/FailedWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "rules/progress/MissionsManager.h"
#include "screens/fight/results/Restart.h"

FIELDS(FailedWindow, text_title, text_failure, btn_quit, btn_shengji, btn_restart, restart_price, Guide_Hand,
       ways, show, point)

namespace {

constexpr float TypingSeconds = 0.5f;

const char* TextOf(MissionFailType type) {
    switch (type) {
    case MissionFailType::MissionTimeout: return "popup_lose_desc06";
    case MissionFailType::TargetKilledNotByAccident: return "popup_lose_desc05";
    case MissionFailType::TargetDied: return "popup_lose_desc03";
    case MissionFailType::TargetArrived: return "popup_lose_desc02";
    case MissionFailType::PlayerDied: return "popup_lose_desc04";
    case MissionFailType::NonTargetDied:
    case MissionFailType::PlayerKilledTarget: return "popup_lose_desc01";
    default: return "";
    }
}

} // namespace

void FailedWindow::OnAddEvent() {
    btn_quit->clicked.Set({this, [] {
                               AudioManager::Instance()->PlaySound(UISound::Cancel);
                               LeaveMission(PanelName::NewChoosePanel);
                           }});
    btn_shengji->clicked.Set({this, [] {
                                  AudioManager::Instance()->PlaySound(UISound::Click);
                                  FairyUIManager::Instance()->tiaoZhuanType = TiaoZhuanType::FailToUpgrade;
                                  LeaveMission(PanelName::ShengjiPanel);
                              }});
    btn_restart->clicked.Set({this, [] {
                                  AudioManager::Instance()->PlaySound(UISound::Click);
                                  RestartMission();
                              }});
}

void FailedWindow::OnLanguageChange() {
    text_title->SetText(TranslateText("popup_lose_title"));
    btn_shengji->SetText(TranslateText("armory_upgrade"));
}

void FailedWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    AudioManager::Instance()->PlaySound(UISound::Fail);
    show->Play();
    const auto isPassed = [](int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); };
    ways->Turn(!isPassed(3));
    btn_quit->SetVisible(isPassed(3));
    btn_shengji->SetVisible(isPassed(4) && WindowClasses().contains(PanelName::ShengjiPanel));
    Guide_Hand->SetVisible(!isPassed(3));
    point->Play();
    restart_price->SetText("-" + std::to_string(RestartCosts));
    TypeReason(Reason());
}

/// The first sign already stands where the whole text will be in the middle.
void FailedWindow::TypeReason(const std::string& reason) {
    text_failure->SetText(reason);
    text_failure->SetY((text_failure->Parent()->Size().y - text_failure->Size().y) / 2);
    FairyUIManager::Instance()->ShowDotext(reason, TypingSeconds, *text_failure);
}

/// The first loss of a level explains itself; from then on the level's own hint shows.
std::string FailedWindow::Reason() const {
    const MainController* story = MainController::Instance.Get();
    if (!story || !story->levelEntity || !story->JudgeCtrl())
        return {};
    MissionsManager& missions = *MissionsManager::Instance();
    const std::string hint = story->levelEntity->id + "_tip";
    if (missions.GetLevelPlayCount(story->GetMissionID()) != 0)
        return TranslateText(hint);
    missions.SetLevelPlayCount(story->GetMissionID());
    const MissionFailType type = story->JudgeCtrl()->CurFailType;
    return TranslateText(type == MissionFailType::BulletsExhausted ? hint : TextOf(type));
}
