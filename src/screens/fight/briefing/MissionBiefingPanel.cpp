#include "screens/fight/briefing/MissionBiefingPanel.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/VXRSDK.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/offers/WeaponFreeWindow.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(MissionBiefingPanel, btn_start, btn_gps, com_zuan, btn_ontrial, Com_info, con_Gps, course, hide)

namespace {

constexpr const char* FirstMission = "Main_01_01";
constexpr float HideSpeed = 1.5f;

bool IsPlayed(std::string_view id) {
    return MissionCtrl::Current() && MissionCtrl::Current()->GetMissionID() == id;
}
bool IsNeverWon(std::string_view id) {
    return VariousTimesManager::Instance()->GetMissionSuccessTimes(id) == 0;
}
bool IsFirstDay() { return ModeRules::Current().hasLevel && IsNeverWon(FirstMission); }
bool IsPassed(int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); }

/// Whether this mission is played and its tip was never shown.
bool HasNewTip(std::string_view mission, std::string_view tip) {
    return IsPlayed(mission) && VariousTimesManager::Instance()->GetGameTipTimes(tip) == 0;
}
/// The same, and from then on the tip counts as shown.
bool TakeNewTip(std::string_view mission, std::string_view tip) {
    const bool isNew = HasNewTip(mission, tip);
    if (isNew)
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    return isNew;
}
bool OwesTip() {
    return ModeRules::Current().hasLevel &&
           (HasNewTip("Main_01_06", "tip008") || HasNewTip("Main_01_07", "tip009"));
}

/// A rifle is offered for a mission that is begun for the third time, and at every third level. Where that is
/// a fifth level too, the offer waits for the start button.
void OfferTrial() {
    constexpr int ManyStarts = 3;
    const MissionCtrl* mission = MissionCtrl::Current();
    bool hasFilm = false;
    VXRSDK::checkIsVideoReady([&](bool isReady) { hasFilm = isReady; });
    if (!mission || !hasFilm || GameManager::Instance()->isOnTrail || !IsPassed(4))
        return;
    const int level = MissionId(mission->GetMissionID()).level;
    if (MissionsManager::GetLevelPlayCountByStartMission(mission->GetMissionID()) >= ManyStarts ||
        (level % 3 == 0 && level % 5 != 0))
        WeaponFreeWindow::Offer();
    else if (level % 3 == 0)
        GameManager::Instance()->isShowTrailWindow = true;
}

} // namespace

void MissionBiefingPanel::OnAddEvent() {
    OnClick(btn_start, &MissionBiefingPanel::StartMission);
    OnClick(btn_gps, &MissionBiefingPanel::AskForGps);
    OnClick(btn_ontrial, &MissionBiefingPanel::GoToWeapons);
    hide->speed = HideSpeed;
}

void MissionBiefingPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    StopRoutines(); // of the show before
    Com_info.Show();
    course->Turn(IsFirstDay() ? 1 : 0);
    con_Gps->Turn(IsPassed(6) ? 0 : 1);
    btn_gps->SetVisible(IsPassed(6) && ModeRules::Current().hasHint);
    btn_gps->SetTextId(gpsFree_ ? "free_title" : "film_hint");
    com_zuan->SetVisible(IsPassed(7));
    btn_ontrial->SetVisible(IsPassed(3) && GameManager::totalWeaponTrialTimes > 0 &&
                            ModeRules::Current().hasWeapon);
    AudioManager::Instance()->PlaySound(UISound::Alert);
    GameManager::Instance()->isShowTrailWindow = false;
    if (ModeRules::Current().isGunLevel)
        offer_ = Start(OfferTrialSoon());
    if (!ModeRules::Current().hasLevel)
        return;
    Start(CheckTutorial());
    const MissionEntity* row = GameController::Instance()->CurMissionEntity();
    if (row && btn_gps->IsVisible() &&
        VariousTimesManager::Instance()->CheckShowFailFreeGpsTip(row->id, row->freeGPS))
        GuidManager::Instance()->ShowGameTipWindow("tip015");
}

/// The very first mission begins without a press, and with nothing to read. Three later ones bring a tip.
Routine MissionBiefingPanel::CheckTutorial() {
    co_await Seconds(0.25);
    if (IsFirstDay())
        HideCurPanel();
    const QVSDKManager& host = *QVSDKManager::Instance();
    GuidManager& guide = *GuidManager::Instance();
    if (TakeNewTip("Main_01_02", "tip001")) {
        host.GuideLog(GuideStep::GuideLevel2Start);
        guide.ShowGameTipWindow("tip001");
    }
    if (IsPlayed("Main_01_03") && IsNeverWon("Main_01_03"))
        host.GuideLog(GuideStep::GuideLevel3Start);
    if (IsPlayed("Main_01_04") && IsNeverWon("Main_01_04"))
        host.GuideLog(GuideStep::Level4Start);
    if (TakeNewTip("Main_01_06", "tip008"))
        guide.ShowGameTipWindow("tip008");
    if (TakeNewTip("Main_01_07", "tip009")) {
        btn_gps->SetTextId("free_title");
        guide.ShowGameTipWindow("tip009", WhileAlive([this] { GiveGps(); }));
    }
}

/// What a lesson has to say comes first.
Routine MissionBiefingPanel::OfferTrialSoon() {
    co_await RealSeconds(0.1);
    while (OwesTip() || FairyUIManager::Instance()->PanelIsShow(PanelName::GameTipWindow))
        co_await NextFrame();
    OfferTrial();
}

void MissionBiefingPanel::GiveGps() {
    gpsFree_ = true;
    GuidManager::Instance()->ShowGuidPanel_New(btn_gps);
}

void MissionBiefingPanel::StartMission() {
    if (GameManager::Instance()->isShowTrailWindow && WeaponFreeWindow::Offer())
        return;
    VariousTimesManager::Instance()->canUseFreeGPS = false;
    HideCurPanel();
}

void MissionBiefingPanel::AskForGps() {
    constexpr int hintFilm = -5;
    QVSDKManager& host = *QVSDKManager::Instance();
    host.ClickLog(PageType::MainLevelPreparePage, ButtonType::GpsButton);
    if (!gpsFree_)
        return host.ShowAdAndVideo(hintFilm, WhileAlive([this] { UseGpsSuccess(); }));
    GuidManager::Instance()->HideGuidPanel_New();
    UseGpsSuccess();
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
    WeaponTrials::DropFromBriefing();
    HideCurPanel();
    LoadingSceneManager::LoadUI(PanelName::WuqikuPanel, TiaoZhuanType::MissionBiefingToWuqiku);
}

void MissionBiefingPanel::DoHideAnimation() {
    Stop(offer_);
    HideAfter(hide, [] {
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
    });
}
