#include "gameplay/agent/AgentCtrl.h"

#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "data/rows/Modes.h"
#include "data/rows/Progress.h"
#include "data/tables/Activities.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/agent/AgentPlayerCtrl.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardMgr.h"
#include "rules/services/QVSDKManager.h"

using enum MissionState;

FIELDS_AFTER(MissionCtrl, AgentCtrl, passElements, failElements, plate)

namespace {

AgentMgr& Agent() { return *AgentMgr::Instance(); }
FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

} // namespace

void AgentCtrl::Init(std::shared_ptr<AgentLevel> level) {
    active = true;
    agentLevel = std::move(level);
    if (judge_)
        return;
    judge_ = &Object().Add<MissionJudgeController>();
    judge_->Init(passElements, failElements);
}

MissionJudgeController* AgentCtrl::JudgeCtrl() const { return judge_.Get(); }

void AgentCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
    Listen(EngineNotifications::AgentStatistics, &AgentCtrl::AgentStatisticsCallback);
}

void AgentCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    SetCurMissionState(Briefing);
    EngineNotifications::ClearKillShow(); // of a station that was left in the middle of a kill
    Agent().RefreshPool();
}

void AgentCtrl::AgentStatisticsCallback(AgentStatisticsType what, float amount) {
    if (active)
        agentLevel->Count(what, amount);
}

// --- The way through the station

void AgentCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (!active)
        return;
    if (old == None && current == Briefing) {
        Brief();
        EngineNotifications::RaiseMissionEntitiesLoaded();
    } else if (old == Briefing && current == Sniping) {
        BeginFight();
    } else if (old == Sniping && current == Paused) {
        Pause();
    } else if (old == Sniping && current == MissionState::Revive) {
        AfterRealSeconds(1.5, &AgentCtrl::AwaitRevival); // the bag may have stopped the time
    } else if (old == Sniping && current == Fail) {
        ShowSettlementWindow(false);
    } else if (current == MissionState::Pass) {
        EngineNotifications::RaiseKill(); // the last kill counts
        ShowSettlementWindow(true);
    } else if (old == Paused || old == MissionState::Revive) {
        GetWorld().clock.scale = 1;
    }
}

void AgentCtrl::Brief() {
    if (!OfferWeapon())
        Windows().ShowPanelNew(PanelName::ActivityRandomWindow);
}

/// A weapon to try comes in place of the cards. False when it is their turn.
bool AgentCtrl::OfferWeapon() {
    constexpr int SecondLevel = 1;
    if (Agent().IsEndless() || WeaponManager::GetWeaponClassify(Agent().weapon->id) == WeaponClassify::Rpg)
        return false;
    if (const auto held = Agent().GetWeaponTrial()) {
        const bool isUsedUp = held->UsedTimes() >= AgentMgr::FightsOfTrial;
        if (isUsedUp)
            Windows().ShowWeaponTrial(MissionType::Agent, held, false, true);
        return isUsedUp;
    }
    if (agentLevel->id != SecondLevel)
        return false;
    const CardMgr& cards = *CardMgr::Instance();
    const QVSDKManager& host = *QVSDKManager::Instance();
    if (AgentMgr::PlayTimes() == 1 || AgentMgr::WeaponTrialTimes() == 0)
        Windows().ShowWeaponTrial(MissionType::Agent, cards.GetAgentCardWeapon("202"), true, false);
    else if (const auto better = cards.DrawAgentWeapon(*Agent().weapon);
             better && GameUtil::GetRandom(0, 100) < host.agentTrialOdds)
        Windows().ShowWeaponTrial(MissionType::Agent, better, !host.agentTrialAD, false);
    else
        return false;
    return true;
}

void AgentCtrl::BeginFight() {
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    Windows().ShowPanelNew(PanelName::FightingPanel);
    Windows().ShowPanelNew(PanelName::KillNodePanel);
    if (WeaponController* weapon = Weapon())
        weapon->Ready2Idle();
    const int round = Agent().GetMode_Loop() + 1;
    if (Agent().IsEndless() && AgentMgr::MaxRoundLoop() < round)
        AgentMgr::SetMaxRoundLoop(round);
}

void AgentCtrl::Pause() {
    GetWorld().clock.scale = 0;
    Agent().PlayerState = AgentState::Idle;
    Windows().ShowPanelNew(PanelName::AgentPauseWindow);
}

void AgentCtrl::AwaitRevival() {
    if (!active || CurMissionState() != MissionState::Revive)
        return;
    GetWorld().clock.scale = 0;
    ShowSettlementWindow(false);
}

void AgentCtrl::Revive() {
    for (const FailElement& element : failElements)
        for (const Ref<SceneObject>& target : element.Targets)
            if (auto* friendly = target ? target->Get<NpcController>() : nullptr;
                friendly && !friendly->IsAlive())
                friendly->Revive(AgentPlayerCtrl::GetInvincibleDuration());
    judge_->Pardon();
    ++revivals_;
    SetCurMissionState(Sniping);
}

// --- The outcome

void AgentCtrl::MissionPassCallback() {
    if (!active)
        return;
    if (CurMissionState() == Paused)
        SettleRun(); // he may leave from there
    Decide([this] {
        SettleRun();
        Win();
    });
}

/// Behind the last station nothing can happen any more.
void AgentCtrl::SettleRun() {
    if (Agent().CurAgentMission && Agent().CurAgentMission->CheckEndLevel())
        Agent().FinishRun();
}

void AgentCtrl::MissionFailCallback(MissionFailType type) {
    if (!active)
        return;
    Decide([this, type, revivals = revivals_] {
        if (revivals != revivals_)
            return; // the last one has mended it
        judge_->CurFailType = type;
        SetCurMissionState(Fail);
    });
}

void AgentCtrl::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type) { ChooseCamera(actor, type); }

MissionCtrl::Info AgentCtrl::GetInfo() const {
    const bool isEndless = Agent().IsEndless();
    const ActivityEntity& mode = RowOf(isEndless ? ActivityType::AgentLoop : ActivityType::Agent);
    return {mode.title, mode.windowDesc,
            isEndless ? "model://photo/modes/loop" : "model://photo/modes/agent"};
}

void AgentCtrl::ShowSettlementWindow(bool isWin) {
    EngineNotifications::RaiseGunBtnEnable(false);
    if (!isWin) {
        FightSigns::showControls(false);
        Windows().ShowPanelNew(PanelName::AgentFailedWindow);
    }
    if (Agent().IsEndless())
        AgentMgr::KeepBestScore(Agent().GetScore(isWin));
}

// --- Questions

std::string AgentCtrl::GetMissionID() const {
    return agentLevel && agentLevel->agentEntity ? agentLevel->agentEntity->id : "";
}

bool AgentCtrl::HasLostFriend() const {
    return CurMissionState() == Fail && judge_ && judge_->CurFailType == MissionFailType::TargetDied;
}

bool AgentCtrl::CheckProtectTarget(const NpcController& npc) const {
    return IsListed(failElements, MissionFailType::TargetDied, npc.Object());
}

bool AgentCtrl::CheckTarget(const NpcController& npc) const {
    return judge_ && judge_->CheckTarget(const_cast<NpcController&>(npc));
}

float AgentCtrl::GetFightBuffTotal(FightAddition::Type type) const { return Agent().GetFightBuffTotal(type); }
