/*
 * Drives a mission through its states: each change of state lands in MissionStateChangedCallback,
 * which opens the windows and starts the work of the next stage. Init adds one of two judges, for
 * the rifle or for the camera, and gives it the authored conditions. The outcome callbacks pass
 * their work to Decide as a closure; a victory is paid there, before the state changes, so the
 * result window that opens seconds later has nothing left to grant. OnFrame counts the mission's
 * time down and looks for a waiting outcome.
 */
#include "gameplay/missions/story/MainController.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/CoroutineHelper.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePerformanceController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/PaidHint.h"
#include "gameplay/missions/cutscenes/CGMgr.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/cameras/CameraDeath.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/side/PhotoJudgeCtrl.h"
#include "host/GameEvents.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"

using enum MissionState;

FIELDS_AFTER(MissionCtrl, MainController, passElements, failElements, arrivalHarms, photoPassElement,
             photoFailElements, photoSightDisMin, photoSightDisMax, photoFilmAmount)

namespace {

constexpr float BriefingDelay = 0.5f; ///< seconds, when no cutscene comes first
constexpr float ShortTime = 10;       ///< seconds
constexpr int TrialLevel = 5;

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

} // namespace

void MainController::Init(const MissionEntity& mission) {
    missionEntity = &mission;
    levelEntity = ConfigManager::Instance()->GetLevelEntity(mission.level);
    // The rows above are replaced on each call, but a judge is added once and only where there is
    // a player.
    if (!PlayerCtrl() || judge_ || photoJudge_)
        return;
    if (CheckPlayerPhoto()) {
        photoJudge_ = &Object().Add<PhotoJudgeCtrl>();
        photoJudge_->Init(photoPassElement, photoFailElements);
    } else {
        judge_ = &Object().Add<MissionJudgeController>();
        judge_->Init(passElements, failElements);
    }
}

MissionJudgeController* MainController::JudgeCtrl() const { return judge_.Get(); }
PhotoJudgeCtrl* MainController::photoJudgeCtrl() const { return photoJudge_.Get(); }

void MainController::OnCreated() {
    // Set before the base class runs, so that whatever its OnCreated sets off can already find
    // this controller.
    Instance = this;
    MissionCtrl::OnCreated();
}

void MainController::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    const bool hasCutscene = !GameController::Instance()->GetCgID(CGType::LevelStartCG).empty();
    // The choice matters beyond the first window: None to Briefing waits a moment and announces
    // the loaded entities, CG to Briefing does neither.
    SetCurMissionState(hasCutscene ? CG : Briefing);
    EngineNotifications::ClearKillShow(); // of a mission that was left in the middle of a kill
}

void MainController::OnFrame() {
    ActOnOutcome();
    // A mission whose time is zero from the start has no limit. The same test ends the countdown,
    // so the overtime is raised once.
    if (CurMissionState() != Sniping || missionTime <= 0)
        return;
    // Keeps the old value to catch the crossing: from 10.01 to 9.99 the event is raised, and in
    // the next frame 9.99 is no longer above ten. A mission that starts with ten seconds or less
    // does not raise it.
    const float before = std::exchange(missionTime, missionTime - GetWorld().clock.delta);
    if (before > ShortTime && missionTime <= ShortTime)
        TimeRunsShort.Raise();
    if (missionTime <= 0)
        EngineNotifications::RaiseMissionOverTime();
}

// --- The way through the mission

void MainController::MissionStateChangedCallback(MissionState old, MissionState current) {
    // Compares the ordered pair; a change that no branch names does nothing here.
    const auto is = [&](MissionState from, MissionState to) { return old == from && current == to; };
    if (is(None, CG)) {
        PlayStartCutscene();
    } else if (is(CG, Briefing)) {
        ShowBriefing();
        OfferTrialWeapon(!WeaponManager::Instance()->CheckWeaponUnlock(TrialWeapon()));
    } else if (is(None, Briefing)) {
        // The wait may outlast the controller, so the callback holds a Ref and tests it before
        // using it.
        CoroutineHelper::StartYieldWaitSecondsCallback(BriefingDelay, [self = Ref<MainController>(this)] {
            EngineNotifications::RaiseMissionEntitiesLoaded();
            if (!self)
                return;
            self->ShowBriefing();
            self->OfferTrialWeapon(self->missionEntity &&
                                   !WeaponTrials::HandedOutIn(*self->missionEntity).empty());
        });
    } else if (is(Briefing, Sniping)) {
        BeginFight();
    } else if (is(Sniping, Paused) || is(Paused, Sniping) || is(Paused, None)) {
        // Paused to None belongs here too: without it the clock would stay at zero after a mission
        // is left from the pause.
        SetPaused(current == Paused);
    } else if (is(Sniping, Fail)) {
        ShowSettlementWindow(false);
    } else if (current == MissionState::Pass && (old == Sniping || old == KillCam || old == DeathCam)) {
        // A victory may also arrive out of either camera's state, while a loss opens its window
        // from Sniping alone.
        ShowSettlementWindow(true);
        EngineNotifications::RaiseKill();
    }
}

void MainController::PlayStartCutscene() {
    // Logged as long as Main_01_01 has no win on record, whichever mission is starting.
    if (VariousTimesManager::Instance()->GetMissionSuccessTimes("Main_01_01") == 0)
        QVSDKManager::Instance()->GuideLog(GuideStep::StartVideo);
    CGMgr::PlayStartCutscene();
}

void MainController::ShowBriefing() {
    // Only ever adds: a GPS that is already equipped stays so when no hint was paid for.
    GpsEquiped |= PaidHint::Instance()->IsFor(GetMissionID());
    Windows().ShowPanelNew(PanelName::MissionBiefingPanel);
}

// Empty with the camera and without a level row, so callers need no test of their own.
std::string MainController::TrialWeapon() const {
    return levelEntity && !CheckPlayerPhoto() ? levelEntity->trialWeapon : "";
}

/// What was lent for a film stays for the next try.
void MainController::OfferTrialWeapon(bool wanted) {
    const auto cardOf = [](const std::string& weapon) {
        return std::make_shared<WeaponTrial>(GameUtil::ToInt(weapon), TrialLevel);
    };
    // The level's own offer goes first. A weapon lent earlier is equipped only when that offer is
    // not wanted or the level has none.
    if (const std::string weapon = TrialWeapon(); !weapon.empty() && wanted)
        Windows().ShowWeaponTrial(MissionType::Main, cardOf(weapon), true, false);
    else if (const std::string lent = WeaponTrials::LentInBriefing(); !lent.empty()) {
        // Equipped before the event, so that its listeners find the card in place.
        CardEquiped = cardOf(lent);
        EngineNotifications::RaiseCardUsed();
    }
}

void MainController::BeginFight() {
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    Windows().ShowPanelNew(CheckPlayerPhoto() ? PanelName::CameraFightPanel : PanelName::FightingPanel);
    if (!CheckPlayerPhoto())
        Windows().ShowPanelNew(PanelName::KillNodePanel);
    // Either may be absent; the fight then begins without readying a weapon.
    if (const PlayerController* player = PlayerCtrl(); player && player->WeaponCtrl())
        player->WeaponCtrl()->Ready2Idle();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
    if (GpsEquiped)
        EngineNotifications::RaiseGpsUsed();
    TryReturnPower();
    AudioManager::Instance()->PlaySound(UISound::MissionStart);
}

void MainController::SetPaused(bool paused) {
    // The scale stops the world's clock; the mission's time stands still as well, because OnFrame
    // counts only while Sniping.
    GetWorld().clock.scale = paused ? 0.f : 1.f;
    if (paused)
        Windows().ShowPanelNew(PanelName::PauseWindow);
    else
        ActOnOutcome();
}

// --- The outcome

void MainController::MissionEntitiesLoadedCallback() {
    if (const Ref<ScenePerformanceController> scenery = ScenePerformanceController::Instance)
        scenery->Init();
}

void MainController::MissionPassCallback() {
    Decide([this] {
        // Inside the closure, so nothing is paid unless Decide runs it.
        Settlement::PaidFor(*this); // before any camera
        Win();
    });
}

void MainController::MissionFailCallback(MissionFailType type) {
    Decide([this, type] {
        // Noted before the state changes, so that whatever the change sets off can already read
        // the reason.
        if (judge_)
            judge_->CurFailType = type;
        SetCurMissionState(Fail);
    });
}

void MainController::PhotoPassCallback() {
    Decide([this] {
        Settlement::PaidFor(*this);
        // Goes straight to the result, where a victory with the rifle goes through Win.
        SetCurMissionState(MissionState::Pass);
        DebugUtil::LogTrace("Photo Pass.");
    });
}

void MainController::PhotoFailCallback(PhotoFailType type) {
    Decide([this, type] {
        if (photoJudge_)
            photoJudge_->CurFailType = type;
        SetCurMissionState(Fail);
        DebugUtil::LogTrace("Photo Fail.");
    });
}

void MainController::HandleNotifEvent(const EventsManager::Thrown& event) {
    // The sender is tested because an event may come without one.
    if (event->eventType != EventsManager::EventType::ReachEndPoint || !event->sender)
        return;
    if (auto* actor = event->sender->Get<IBehaviorAble>()) {
        RegisterBehaviorAbleArrived(*actor);
        // Nobody was shot, so neither camera is to follow the arrival.
        showKillCam = showDeathCam = false;
    }
}

void MainController::ShowSettlementWindow(bool isWin) {
    // Marks the result as given and reads the old mark in one step: a second call neither opens a
    // window nor sends a log.
    if (std::exchange(settlemented, true))
        return;
    FightSigns::showControls(false);
    if (CheckPlayerPhoto())
        Windows().HidePanelNew(PanelName::CameraFightPanel, {}, true);
    Start(OpenResult(isWin));
    // Sent without waiting for the pause and the fall that hold back the window.
    SendLevelLog(isWin);
}

/// Whoever fell off a tower or a glider is seen to land.
Routine MainController::OpenResult(bool isWin) {
    co_await Seconds(isWin ? settlementIntervalPass : settlementIntervalFail);
    // A camera that is absent counts as finished, so the window is not held up for it.
    co_await Until([this] {
        return !(cameraKill && cameraKill->FollowsFall()) && !(cameraDeath && cameraDeath->FollowsFall());
    });
    Windows().ShowPanelNew(isWin ? PanelName::SuccessWindow : PanelName::FailedWindow);
}

void MainController::SendLevelLog(bool isWin) const {
    const QVSDKManager& host = *QVSDKManager::Instance();
    const int level = GameController::Instance()->GetMissionLevel();
    const std::string& weapon = WeaponManager::Instance()->GetCurWeaponID();
    // Only story missions also report whether the weapon suits the level and whether the GPS was
    // used.
    if (ModeRules::Current().isStory)
        host.LevelLog(level, isWin, weapon,
                      MissionsManager::Instance()->CheckWeaponAccordLevel(weapon, GetMissionID()),
                      GpsEquiped);
    else
        host.LevelLog(level, isWin, weapon);
}

void MainController::TryReturnPower() const {
    // The card takes effect here as one power granted when the fight begins, whether it is then
    // won or lost.
    if (GetSettlementAdd(SettlementAddition::Type::NoPowerCost))
        ItemManager::Instance()->AddItem(ItemType::Power, 1);
}

// --- Questions

std::string MainController::GetMissionID() const { return missionEntity ? missionEntity->id : ""; }
bool MainController::CheckNightScene() const {
    // Goes by the scene's name, and the case counts: "Night" is found, "night" is not.
    return levelEntity && levelEntity->scene.find("Night") != std::string::npos;
}
bool MainController::CheckKillTarget(const NpcController& npc) const {
    return IsListed(passElements, MissionPassType::KillTargets, npc.Object());
}
bool MainController::CheckShotTarget(const NpcController& npc) const {
    // A target whose death has to look like an accident must be killed but not shot, so it is
    // taken out here.
    return CheckKillTarget(npc) &&
           !IsListed(failElements, MissionFailType::TargetKilledNotByAccident, npc.Object());
}
bool MainController::CheckProtectTarget(const NpcController& npc) const {
    return IsListed(failElements, MissionFailType::TargetDied, npc.Object());
}
bool MainController::CheckTarget(const NpcController& npc) const {
    // Asks the judge, not the authored lists, so the answer is no where there is none. The cast is
    // needed because the judge takes a mutable reference.
    return judge_ && judge_->CheckTarget(const_cast<NpcController&>(npc));
}
bool MainController::CheckTargetVehicle(const VehicleController& vehicle) const {
    return IsListed(passElements, MissionPassType::KillTargets, vehicle.Object());
}
bool MainController::IsPhotoWanted(const PhotoElement& element) const {
    return photoJudge_ && photoJudge_->CheckPassElement(element);
}
bool MainController::IsPhotoZoomValid(float zoom) const {
    // Cut before comparing, and both ends count: with a maximum of 100, a zoom of 100.9 is valid
    // and 101 is not.
    const int whole = static_cast<int>(zoom);
    return whole >= photoSightDisMin && whole <= photoSightDisMax;
}
