/*
 * Leads a timed round of waves through the mission states and keeps its two scores. OnFirstFrame
 * puts the patterns away and chooses cutscene or briefing, the state callback calls BeginFight
 * once sniping starts, and OnFrame counts down the round and the gap between waves. Events from
 * the thieves update their NpcStatus and the scores, and also set ready2Spawn_, on which OnFrame
 * sends the next wave. Time running out or an empty heap leads to TowerEnd, whose change to Pass
 * brings the settlement.
 */
#include "gameplay/side/candy/TowerDefenseCtrl.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "core/scene/PositionMgr.h"
#include "data/rows/Modes.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/missions/actions/attacks/Spawn.h"
#include "gameplay/missions/cutscenes/CGMgr.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/side/Pause.h"
#include "host/GameEvents.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TowerDefenseMgr.h"

using enum MissionState;
using EventType = EventsManager::EventType;

FIELDS_AFTER(MissionCtrl, TowerDefenseCtrl, totalScore, templateNpcList, nonTargetNpcList, maxWave,
             minNpcCount, maxNpcCount, spawnInterval, stealScore, errorScore, spawnType, initAllNpcHp)

namespace {

constexpr float HitPoints = 10;
constexpr int LentWeapon = 208, LentLevel = 5;
constexpr int PresentBubble = 25;
constexpr glm::vec3 AboveTheHead{0, 1.5f, 0};
constexpr float BubbleSize = 1.25f;

TowerDefenseMgr& Rules() { return *TowerDefenseMgr::Instance(); }
void Open(PanelName window) { FairyUIManager::Instance()->ShowPanelNew(window); }

} // namespace

std::string TowerDefenseCtrl::GetMissionID() const {
    const TowerDefenseEntity* row = GameController::Instance()->CurTowerEntity();
    // Without a current row a fixed id stands in, so callers need not handle a missing one.
    return row ? row->id : "Tower_01_01";
}

void TowerDefenseCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
    if (initAllNpcHp)
        for (NpcController* npc : Object().GetAll<NpcController>(true))
            npc->maxHp = HitPoints;
}

void TowerDefenseCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    for (const Ref<NpcController>& pattern : templateNpcList)
        if (pattern) {
            // Patterns only serve SpawnNpc as models for its copies, so they are hidden and cannot
            // be killed during the round.
            pattern->SetInvincible(true);
            pattern->Object().SetActive(false);
        }
    showScore_ = realScore_ = totalScore;
    Rules().CheckDay();
    // The first round of a day passes through the cutscene before its briefing; later rounds go to
    // the briefing directly.
    SetCurMissionState(Rules().IsFirstRoundToday() ? CG : Briefing);
}

// --- The way through the round

void TowerDefenseCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    const auto is = [&](MissionState from, MissionState to) { return old == from && current == to; };
    if (is(None, CG)) {
        CGMgr::PlayStartCutscene(GameUtil::ToInt(GameController::GetCgChristmas()));
    } else if (is(CG, Briefing)) {
        AfterFrames(1, &TowerDefenseCtrl::Brief);
    } else if (is(None, Briefing)) {
        // This path has no cutscene before it and raises the loaded notification here, ahead of
        // the briefing.
        AfterFrames(1, [this] {
            EngineNotifications::RaiseMissionEntitiesLoaded();
            Brief();
        });
    } else if (is(Briefing, Sniping)) {
        // Coming back from a pause also enters Sniping, but from Paused, so the fight is not begun
        // a second time.
        BeginFight();
    } else if (is(Sniping, Paused) || is(Paused, Sniping) || is(Paused, None)) {
        // Leaving the mission out of a pause (Paused to None) has to release the hold as well.
        HoldRound(current == Paused);
    } else if (old == Sniping && (current == MissionState::Pass || current == Fail)) {
        ShowSettlementWindow(current == MissionState::Pass);
    }
}

/// The gun is lent for nothing until the day has its first result.
void TowerDefenseCtrl::Brief() {
    Open(PanelName::MissionBiefingPanel);
    if (GameUtil::ToInt(WeaponManager::Instance()->GetCurWeaponID()) != LentWeapon)
        FairyUIManager::Instance()->ShowWeaponTrial(MissionType::Tower,
                                                    std::make_shared<WeaponTrial>(LentWeapon, LentLevel),
                                                    !Rules().Today().firstTimeDay, false);
}

void TowerDefenseCtrl::BeginFight() {
    Rules().RegisterPlayTimes();
    Rules().UpdatePrevPlayDate(Daily::Today().Text());
    EventsManager::Instance()->ThrowEvent(EventType::LevelStart);
    for (const PanelName window :
         {PanelName::FightingPanel, PanelName::KillNodePanel, PanelName::HuodongTipInfoPanel})
        Open(window);
    if (WeaponController* weapon = Weapon())
        weapon->Ready2Idle();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
    if (GpsEquiped)
        EngineNotifications::RaiseGpsUsed();
    AudioManager::Instance()->PlaySound(UISound::MissionStart);
    // The first wave comes at once and does not wait for spawnInterval.
    SpawnNpc();
}

void TowerDefenseCtrl::OnFrame() {
    if (CurMissionState() != Sniping || isEnd_)
        return;
    const float delta = GetWorld().clock.delta;
    missionTime -= delta;
    if (missionTime <= 0)
        return TowerEnd();
    // The short circuit matters: spawnTimer_ grows only while ready2Spawn_ is set. With an
    // interval of 5, a wave that is done at second 12 is followed at second 17.
    if (!ready2Spawn_ || (spawnTimer_ += delta) < spawnInterval)
        return;
    spawnTimer_ = 0;
    SpawnNpc();
}

void TowerDefenseCtrl::TowerEnd() {
    // Both the clock and an emptied heap lead here, so the flag lets the end happen once. It also
    // stops OnFrame and the event handler.
    if (std::exchange(isEnd_, true))
        return;
    const bool hasPresents = realScore_ > 0;
    const int level = GameController::Instance()->GetMissionLevel();
    AudioManager::Instance()->PlaySound(GameSound::TimeOver1);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameResult(level, hasPresents);
    // The round passes even with nothing left; the presents decide what it is worth, not whether
    // it is won.
    SetCurMissionState(MissionState::Pass);
    QVSDKManager::Instance()->LevelLog(level, hasPresents, WeaponManager::Instance()->GetCurWeaponID());
}

void TowerDefenseCtrl::ShowSettlementWindow(bool isWin) {
    if (std::exchange(settlemented, true))
        return;
    if (isWin)
        Settlement::PaidFor(*this);
    FightSigns::showControls(false);
    // Only the windows wait for the interval; the call to Settlement above has run by then.
    After(isWin ? settlementIntervalPass : settlementIntervalFail, [isWin] {
        FairyUIManager::Instance()->HidePanelNew(PanelName::HuodongTipInfoPanel);
        Open(isWin ? PanelName::SuccessWindow : PanelName::FailedWindow);
    });
    QVSDKManager::Instance()->LevelLog(GameController::Instance()->GetMissionLevel(), isWin,
                                       WeaponManager::Instance()->GetCurWeaponID());
}

// --- Waves

/// Those who are dead or have got away are cleared away first.
void TowerDefenseCtrl::SpawnNpc() {
    // Stops the timer in OnFrame until HandleNotifEvent finds this wave done.
    ready2Spawn_ = false;
    if (curWave_ >= maxWave)
        return;
    // Living thieves who have not arrived stay in the list, since under SpawnType::Steal a new
    // wave may come while they are still running with their presents.
    std::erase_if(npcStatusList_, [](const NpcStatus& thief) {
        if (!thief.npcCtrl)
            return true;
        const bool isOver = !thief.npcCtrl->IsAlive() || thief.arrived;
        if (isOver)
            thief.npcCtrl->Hide();
        return isOver;
    });
    // The added one makes maxNpcCount itself possible: with 1 and 5 a wave draws one to five
    // patterns.
    const int count = GetWorld().random.Range(minNpcCount, maxNpcCount + 1);
    for (const int drawn : GameUtil::GetRandom(count, 0, static_cast<int>(templateNpcList.size())))
        if (const Ref<NpcController>& pattern = templateNpcList[static_cast<std::size_t>(drawn)]) {
            NpcController& thief = Spawn::SendIn(pattern->Object(), pattern->Object().Parent());
            if (initAllNpcHp)
                thief.maxHp = HitPoints; // the copy is as the pattern was authored
            npcStatusList_.push_back({&thief});
        }
    if (++curWave_ >= maxWave)
        DebugUtil::Log("All wave completed.");
}

// Thieves who are dead or no longer exist count as done. With SpawnType::Steal, one dead and two
// carrying presents let the next wave come, while a single living thief with empty hands holds it
// back. An empty list never lets it come.
bool TowerDefenseCtrl::CanNextWaveFollow() const {
    return !npcStatusList_.empty() && std::ranges::all_of(npcStatusList_, [this](const NpcStatus& thief) {
        return !thief.npcCtrl || !thief.npcCtrl->IsAlive() ||
               (spawnType == SpawnType::Steal ? thief.steal : thief.arrived);
    });
}

// The pointer leads into npcStatusList_ and must not be kept: the next SpawnNpc erases and appends
// entries.
TowerDefenseCtrl::NpcStatus* TowerDefenseCtrl::StatusOf(const NpcController& npc) {
    const auto found =
        std::ranges::find(npcStatusList_, &npc, [](const NpcStatus& thief) { return thief.npcCtrl.Get(); });
    return found == npcStatusList_.end() ? nullptr : &*found;
}

bool TowerDefenseCtrl::CheckKillTarget(const NpcController& npc) const {
    return std::ranges::any_of(npcStatusList_,
                               [&npc](const NpcStatus& thief) { return thief.npcCtrl.Get() == &npc; });
}

// --- Presents. What is seen falls at a theft and rises again when the thief does not get away; what is
// really lost has got away with him.

void TowerDefenseCtrl::HandleNotifEvent(const EventsManager::Thrown& event) {
    // Once the round has ended, late thefts and deaths can no longer move the scores.
    if (CurMissionState() != Sniping || isEnd_)
        return;
    const auto* npc = event->sender ? event->sender->Get<NpcController>() : nullptr;
    NpcStatus* thief = npc ? StatusOf(*npc) : nullptr;
    switch (event->eventType) {
    case EventType::TargetDead:
        if (thief)
            ThiefDied(*thief);
        else if (npc &&
                 std::ranges::find(nonTargetNpcList, npc, &Ref<NpcController>::Get) != nonTargetNpcList.end())
            GuestDied();
        break;
    case EventType::NpcSteal:
        if (thief)
            Steal(*thief);
        // A theft cannot change the answer of CanNextWaveFollow when arrivals are awaited, nor an
        // arrival when thefts are. A death can in both cases, so it goes on to the check.
        if (spawnType != SpawnType::Steal)
            return;
        break;
    case EventType::ReachEndPoint:
        if (thief)
            Arrive(*thief);
        if (spawnType != SpawnType::Arrived)
            return;
        break;
    default: return;
    }
    if (CanNextWaveFollow())
        ready2Spawn_ = true;
}

// Never goes below zero, and zero ends the round at once: with 3 presents in sight a theft of 5
// shows 0, even if realScore_ is still 3.
void TowerDefenseCtrl::SetShowScore(int presents) {
    showScore_ = std::max(presents, 0);
    if (showScore_ == 0)
        TowerEnd();
}

void TowerDefenseCtrl::HideMark(NpcStatus& thief) {
    if (const Ref<EffectController> mark = std::exchange(thief.stealEmoji, {}))
        mark->Hide(true);
}

void TowerDefenseCtrl::Steal(NpcStatus& thief) {
    // A repeated event from the same thief costs nothing more.
    if (std::exchange(thief.steal, true))
        return;
    const NpcModelController* body = thief.npcCtrl->Model();
    // A thief without a model or a head collider gets no mark, but his theft counts all the same.
    if (NpcCollider* head = body ? body->GetBodyColliderByBone(animation::Limb::Head) : nullptr)
        thief.stealEmoji = EffectManager::Instance()->CreateEmojiEffect(
            PresentBubble, &head->Object(), AboveTheHead, glm::vec3(0), BubbleSize, false);
    SetShowScore(showScore_ - stealScore);
    EngineNotifications::RaiseTowerCostAction(stealScore, false);
}

// With 30 presents and a theft of 5, the heap shows 25 while realScore_ stays 30. If he arrives,
// both are 25; if he is shot first, both are 30 again. A thief who arrives with empty hands costs
// nothing.
void TowerDefenseCtrl::Arrive(NpcStatus& thief) {
    if (std::exchange(thief.arrived, true))
        return;
    if (thief.steal)
        SetRealScore(realScore_ - stealScore);
    HideMark(thief);
}

void TowerDefenseCtrl::ThiefDied(NpcStatus& thief) {
    if (!thief.steal || thief.arrived)
        return;
    // Cleared so that a second death event cannot give the presents back twice.
    thief.steal = false;
    HideMark(thief);
    SetShowScore(showScore_ + stealScore);
    EngineNotifications::RaiseChristmasAction(
        PositionMgr::Instance()->GetLocalPosHited(thief.npcCtrl->GetPlace().Position()), stealScore);
}

void TowerDefenseCtrl::GuestDied() {
    // Has to come before SetShowScore, which may end the round, as TowerEnd reads realScore_ for
    // its reports. With one present left in both scores, the other order would report that
    // presents remained.
    SetRealScore(realScore_ - errorScore);
    SetShowScore(showScore_ - errorScore);
    EngineNotifications::RaiseTowerCostAction(errorScore, true);
    FightSigns::showWorth("hitError_citizen", false);
}

// --- What it pays. The rules grant it by themselves, so nothing is left to the settlement.

void TowerDefenseCtrl::SetBaseReward(Settlement& settlement) const {
    // Worth is measured by what is in sight, so presents still carried by a running thief are not
    // paid: 30 with one theft of 5 under way is worth 25.
    const TowerDefenseMgr::Reward reward = Rules().WorthOf(showScore_);
    settlement.base = reward.coins;
    settlement.candy = reward.candy;
    settlement.isBasePaid = false;
}

void TowerDefenseCtrl::AddRewardLines(Settlement& settlement) const {
    settlement.lines.clear(); // no bonus comes on top
}

void TowerDefenseCtrl::RegisterWin() const {
    Rules().SucessWindowSet();
    // Must use the same score as SetBaseReward, or the candy granted would differ from the candy
    // shown.
    Rules().GetTowerDefenseCandy(showScore_);
}
