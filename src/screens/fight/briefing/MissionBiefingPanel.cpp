/*
 * Shows the briefing of a mission and leads on to the fight, to the weapons or to the ways out.
 * DoShowAnimation decides from the player's progress which buttons and lessons he gets. Start goes
 * through Interruptions, so a lesson or an offer may come in between before BeginFight hides the
 * window. The hint costs a film unless it is free, and taking it hides the window too. Hiding
 * plays a transition, whose end puts the mission into the Sniping state. FightKeys::beginsByItself
 * tells whether the fight follows without a press.
 */
#include "screens/fight/briefing/MissionBiefingPanel.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/Navigation.h"
#include "core/FightNews.h"
#include "core/MissionId.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/PaidHint.h"
#include "host/VXRSDK.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/offers/WeaponFreeWindow.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/fight/results/Restart.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(MissionBiefingPanel, btn_start, btn_gps, btn_ontrial, btn_pause, Com_info, con_Gps, hint, course, hide)

namespace {

constexpr const char* FirstMission = "Main_01_01";
constexpr float HideSpeed = 1.5f;

bool IsPlayed(std::string_view id) {
    return MissionCtrl::Current() && MissionCtrl::Current()->GetMissionID() == id;
}
bool IsNeverWon(std::string_view id) {
    return VariousTimesManager::Instance()->GetMissionSuccessTimes(id) == 0;
}
// Holds until the first mission is won, however often it is begun, and never in a mode without
// levels.
bool IsFirstDay() { return ModeRules::Current().hasLevel && IsNeverWon(FirstMission); }
bool IsPassed(int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); }

/// The hint that he has paid for still holds.
bool IsMarked() { return MissionCtrl::Current() && MissionCtrl::Current()->GpsEquiped; }

/// With a weapon that he would lose by looking for another.
bool IsArmedHere() {
    if (const MissionCtrl* mission = MissionCtrl::Current(); mission && mission->GetWeaponTrial())
        return true;
    // Weapons that the level hands out and those lent in the briefing are joined: one in either
    // list is enough.
    const MissionEntity* level = GameController::Instance()->CurMissionEntity();
    return ModeRules::Current().hasLevel && level &&
           !(WeaponTrials::HandedOutIn(*level) + WeaponTrials::LentInBriefing()).empty();
}

bool TeachPatience() { return IsPlayed("Main_01_02") && GuidManager::Instance()->TellOnce("tip001"); }

/// A rifle for a mission that is begun for the third time, and at every third level.
bool OfferTrial() {
    constexpr int ManyStarts = 3;
    const MissionCtrl* mission = MissionCtrl::Current();
    bool hasFilm = false;
    VXRSDK::checkIsVideoReady([&](bool isReady) { hasFilm = isReady; });
    // A missing mission has to be caught here, before its id is read below.
    if (!mission || !hasFilm || !ModeRules::Current().isGunLevel || GameManager::Instance()->isOnTrail ||
        !IsPassed(4))
        return false;
    const std::string id = mission->GetMissionID();
    // Level 6 qualifies whatever the count, level 7 only from a count of 3 on. Offer() stands
    // last, so it is called only once all else holds.
    return (MissionsManager::GetLevelPlayCountByStartMission(id) >= ManyStarts ||
            MissionId(id).level % 3 == 0) &&
           WeaponFreeWindow::Offer();
}

/// Who has lost this mission has read its briefing already. Once for each.
bool TellOfHint() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    const MissionEntity* row = GameController::Instance()->CurMissionEntity();
    if (!row || !times.CheckShowFailFreeGpsTip(row->id, row->freeGPS))
        return false;
    times.SetFailCpuntByMissionId(row->id);
    GuidManager::Instance()->ShowGameTipWindow("tip015");
    return true;
}

} // namespace

void MissionBiefingPanel::OnAddEvent() {
    OnClick(btn_start, &MissionBiefingPanel::StartMission);
    OnClick(btn_gps, &MissionBiefingPanel::AskForGps);
    OnClick(btn_ontrial, &MissionBiefingPanel::GoToWeapons);
    OnClick(btn_pause, &ShowWaysOut);
    FightKeys::ShowKey("pause", *btn_pause);
    hide->speed = HideSpeed;
    Listen(EngineNotifications::CardUsed, &MissionBiefingPanel::ShowWeaponsButton);
}

void MissionBiefingPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    StopRoutines(); // of the show before
    Com_info.Show();
    course->Turn(IsFirstDay() ? 1 : 0);
    // Page 0 needs all three: level 6 passed, a mode with hints and a mission that is not marked
    // yet. The visibility of btn_gps is read further down, so the page is set first.
    con_Gps->Turn(IsPassed(6) && ModeRules::Current().hasHint && !IsMarked() ? 0 : 1);
    hint->Turn(gpsFree_ ? "free" : "film");
    ShowWeaponsButton();
    btn_pause->SetVisible(HasWayOut());
    AudioManager::Instance()->PlaySound(UISound::Alert);
    if (!ModeRules::Current().hasLevel)
        return;
    Start(CheckTutorial());
    if (btn_gps->IsVisible())
        Interruptions::Instance()->Come(*this, {{TellOfHint}});
}

void MissionBiefingPanel::ShowWeaponsButton() {
    btn_ontrial->SetVisible(IsPassed(3) && GameManager::totalWeaponTrialTimes > 0 &&
                            ModeRules::Current().hasWeapon && !IsArmedHere());
}

/// The very first mission begins without a press, and with nothing to read.
Routine MissionBiefingPanel::CheckTutorial() {
    co_await Seconds(0.25);
    if (IsFirstDay())
        HideCurPanel();
    // At most one of these is the mission being played, and its step is logged at each show until
    // that mission is won.
    for (const auto& [mission, step] : {std::pair("Main_01_02", GuideStep::GuideLevel2Start),
                                        {"Main_01_03", GuideStep::GuideLevel3Start},
                                        {"Main_01_04", GuideStep::Level4Start}})
        if (IsPlayed(mission) && IsNeverWon(mission))
            QVSDKManager::Instance()->GuideLog(step);
}

/// Where the question is when to fire, and not at whom.
bool MissionBiefingPanel::TeachMarks() {
    // TellOnce stands last: asked earlier, it could use up the tip while there is no button to
    // point at.
    return IsPlayed("Main_01_09") && btn_gps->IsVisible() &&
           GuidManager::Instance()->TellOnce("tip009", WhileAlive([this] { GiveGps(); }));
}

void MissionBiefingPanel::GiveGps() {
    // Stays set until AskForGps takes it, and DoShowAnimation picks the page of the hint by it.
    gpsFree_ = true;
    hint->Turn("free");
    GuidManager::Instance()->ShowGuidPanel_New(btn_gps);
}

void MissionBiefingPanel::StartMission() {
    // The flag is up only while Come runs. If nothing comes in between, BeginFight is called
    // within it and sees the press. After a lesson or an offer it is called later, finds the flag
    // down and lets the fight begin by itself.
    isStartPressed_ = true;
    Interruptions::Instance()->Come(*this, {{TeachPatience}, {[this] { return TeachMarks(); }}, {OfferTrial}},
                                    WhileAlive([this] { BeginFight(); }));
    isStartPressed_ = false;
}

/// After an offer or a lesson it follows by itself.
void MissionBiefingPanel::BeginFight() {
    FightKeys::beginsByItself = !isStartPressed_;
    // Who starts without the hint gives up the free use of it.
    VariousTimesManager::Instance()->canUseFreeGPS = false;
    HideCurPanel();
}

void MissionBiefingPanel::AskForGps() {
    constexpr int hintFilm = -5;
    QVSDKManager& host = *QVSDKManager::Instance();
    host.ClickLog(PageType::MainLevelPreparePage, ButtonType::GpsButton);
    // Asking spends the free hint. Without one, UseGpsSuccess waits for the film, and the window
    // stays open if that never reports back.
    if (!std::exchange(gpsFree_, false))
        return host.ShowAdAndVideo(hintFilm, WhileAlive([this] { UseGpsSuccess(); }));
    GuidManager::Instance()->HideGuidPanel_New();
    UseGpsSuccess();
}

void MissionBiefingPanel::UseGpsSuccess() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    if (MissionCtrl* mission = MissionCtrl::Current()) {
        mission->GpsEquiped = true;
        PaidHint::Instance()->mission = mission->GetMissionID();
        // The free use is counted only if it was open, and closed in the same step so that it
        // can't be counted twice.
        if (std::exchange(times.canUseFreeGPS, false)) {
            times.SetALLFreeGPSCpunt();
            times.SetLevelFreeGPSCpuntByMissionId(mission->GetMissionID());
        }
    }
    FightKeys::beginsByItself = true;
    HideCurPanel();
}

void MissionBiefingPanel::GoToWeapons() {
    HideCurPanel();
    LoadingSceneManager::LoadUI(PanelName::WuqikuPanel, TiaoZhuanType::MissionBiefingToWuqiku);
}

void MissionBiefingPanel::DoHideAnimation() {
    HideAfter(hide, [] {
        // Looked up when the transition is over, as the mission may have gone by then. This
        // applies on the way to the weapons too.
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
    });
}
