#include "screens/fight/briefing/MissionBiefingPanel.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/ModeRules.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(MissionBiefingPanel, btn_start, btn_gps, com_zuan, btn_ontrial, Com_info, con_Gps, course, hide)

namespace {

constexpr const char* FirstMission = "Main_01_01";
constexpr const char *GpsMission = "Main_01_07", *GpsTip = "tip009";
constexpr float HideSpeed = 1.5f;

bool IsFirstDay() {
    return ModeRules::Current().hasLevel &&
           VariousTimesManager::Instance()->GetMissionSuccessTimes(FirstMission) == 0;
}
bool IsPassed(int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); }

/// A weapon is lent for one mission. One that was chosen in the library uses up a trial of the day.
void EndWeaponTrial() {
    GameManager& game = *GameManager::Instance();
    if (!std::exchange(game.isOnTrail, false))
        return;
    if (game.trailEntrance == WeaponTrailEntrance::BiefingPopWindow) {
        game.trailEntrance = WeaponTrailEntrance::None;
        return;
    }
    game.WeaponTrialTimes.Set(game.WeaponTrialTimes.Get() - 1);
    WeaponManager::Instance()->SelectWeapon(game.BeforeTrailEquipWeaponId.Get());
}

} // namespace

void MissionBiefingPanel::OnAddEvent() {
    OnClick(btn_start, &MissionBiefingPanel::StartMission);
    OnClick(btn_gps, &MissionBiefingPanel::AskForGps);
    OnClick(btn_ontrial, &MissionBiefingPanel::GoToWeapons);
    btn_ontrial->SetVisible(WindowClasses().contains(PanelName::WuqikuPanel) && IsPassed(3) &&
                            GameManager::Instance()->totalWeaponTrialTimes > 0);
    hide->speed = HideSpeed;
}

void MissionBiefingPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    StopRoutines(); // of the show before
    Com_info.Show();
    course->Turn(IsFirstDay() ? 1 : 0);
    con_Gps->Turn(IsPassed(6) ? 0 : 1);
    btn_gps->SetVisible(IsPassed(6) && ModeRules::Current().hasHint);
    com_zuan->SetVisible(IsPassed(7));
    AudioManager::Instance()->PlaySound(UISound::Alert);
    TryGiveGps();
    if (IsFirstDay())
        Start(SkipOnFirstDay());
}

/// The mission that teaches the hint gives it away.
void MissionBiefingPanel::TryGiveGps() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    const MissionCtrl* mission = MissionCtrl::Current();
    if (mission && mission->GetMissionID() == GpsMission && times.GetGameTipTimes(GpsTip) == 0) {
        times.SetGameTipTimes(GpsTip);
        gpsFree_ = true;
    }
    btn_gps->SetTextId(gpsFree_ ? "free_title" : "film_hint");
}

/// The very first mission begins without a press, and with nothing to read.
Routine MissionBiefingPanel::SkipOnFirstDay() {
    co_await Seconds(0.25);
    HideCurPanel();
}

void MissionBiefingPanel::StartMission() {
    VariousTimesManager::Instance()->canUseFreeGPS = false;
    HideCurPanel();
    EndWeaponTrial();
}

void MissionBiefingPanel::AskForGps() {
    constexpr int hintFilm = -5;
    QVSDKManager& host = *QVSDKManager::Instance();
    host.ClickLog(PageType::MainLevelPreparePage, ButtonType::GpsButton);
    if (gpsFree_)
        UseGpsSuccess();
    else
        host.ShowAdAndVideo(hintFilm, WhileAlive([this] { UseGpsSuccess(); }));
}

void MissionBiefingPanel::UseGpsSuccess() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    if (MissionCtrl* mission = MissionCtrl::Current()) {
        mission->GpsEquiped = true;
        if (std::exchange(times.canUseFreeGPS, false)) {
            times.SetALLFreeGPSCpunt();
            times.SetLevelFreeGPSCpuntByMissionId(mission->GetMissionID());
        }
    }
    HideCurPanel();
}

void MissionBiefingPanel::GoToWeapons() {
    HideCurPanel();
    FairyUIManager::Instance()->tiaoZhuanType = TiaoZhuanType::MissionBiefingToWuqiku;
    LoadingSceneManager::LoadUI(PanelName::WuqikuPanel);
}

void MissionBiefingPanel::DoHideAnimation() {
    HideAfter(hide, [] {
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
    });
}
