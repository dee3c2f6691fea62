#include "screens/fight/briefing/MissionBiefingPanel.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/missions/story/MainController.h"
#include "rules/progress/MissionsManager.h"
#include "screens/fight/briefing/MissionInfo.h"

FIELDS(MissionBiefingPanel, btn_start, btn_gps, btn_ontrial, Com_info, con_Gps, course, show, hide)

namespace {

constexpr const char* FirstMission = "Main_01_01";
constexpr const char *GpsMission = "Main_01_07", *GpsTip = "tip009";
constexpr float HideSpeed = 1.5f;

bool IsFirstDay() { return VariousTimesManager::Instance()->GetMissionSuccessTimes(FirstMission) == 0; }
bool IsPassed(int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); }

} // namespace

void MissionBiefingPanel::OnAddEvent() {
    btn_start->clicked.Set({this, &MissionBiefingPanel::StartMission});
    btn_gps->clicked.Set({this, &MissionBiefingPanel::UseGpsSuccess});
    btn_ontrial->clicked.Set({this, &MissionBiefingPanel::GoToWeapons});
    btn_ontrial->SetVisible(WindowClasses().contains(PanelName::WuqikuPanel) && IsPassed(3) &&
                            GameManager::Instance()->totalWeaponTrialTimes > 0);
    hide->speed = HideSpeed;
}

void MissionBiefingPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    StopRoutines(); // of the show before
    isLeaving_ = false;
    hide->Stop();
    show->Play();
    ShowMissionInfo(*Com_info);
    course->Turn(IsFirstDay() ? 1 : 0);
    con_Gps->Turn(IsPassed(6) ? 0 : 1);
    AudioManager::Instance()->PlaySound(UISound::Alert);
    TryGiveGps();
    if (IsFirstDay())
        Start(SkipOnFirstDay());
}

/// The mission that teaches the hint gives it away.
void MissionBiefingPanel::TryGiveGps() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    const MainController* story = MainController::Instance.Get();
    if (story && story->GetMissionID() == GpsMission && times.GetGameTipTimes(GpsTip) == 0) {
        times.SetGameTipTimes(GpsTip);
        gpsFree_ = true;
        btn_gps->SetText(TranslateText("free_title"));
    }
    btn_gps->SetVisible(gpsFree_);
}

/// The very first mission begins without a press, and with nothing to read.
Routine MissionBiefingPanel::SkipOnFirstDay() {
    co_await Seconds(0.25);
    HideCurPanel();
}

void MissionBiefingPanel::StartMission() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    VariousTimesManager::Instance()->canUseFreeGPS = false;
    HideCurPanel();
}

void MissionBiefingPanel::UseGpsSuccess() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    if (MainController* story = MainController::Instance.Get())
        story->GpsEquiped = true;
    HideCurPanel();
}

void MissionBiefingPanel::GoToWeapons() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    HideCurPanel();
    FairyUIManager::Instance()->tiaoZhuanType = TiaoZhuanType::MissionBiefingToWuqiku;
    LoadingSceneManager::LoadUI(PanelName::WuqikuPanel);
}

void MissionBiefingPanel::DoHideAnimation() {
    if (std::exchange(isLeaving_, true))
        return;
    hide->Play({this, [this] {
                    FairyUIBase::DoHideAnimation();
                    MainController* story = MainController::Instance.Get();
                    if (story && story->CurMissionState() == MissionState::Briefing)
                        story->SetCurMissionState(MissionState::Sniping);
                }});
}
