/*
 * Carries the run's health, shield and weapon through one station's fight. The Init methods read
 * them from the AgentMgr, HealthChanged writes them back, and so the next station's player begins
 * with what was left. A hit passes Weaken, then the shield, then the health; at zero a card may
 * still save him, else Die sets the Revive state and OnRevive brings him back invincible for a
 * while. Once the mission is passed, TryMove starts the walk to the next station, where the new
 * player takes over the old one's view on his first frame.
 */
#include "gameplay/agent/AgentPlayerCtrl.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "engine/input/Input.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/agent/AgentCards.h"
#include "gameplay/agent/AgentCtrl.h"
#include "gameplay/pvp/PvpRealPlayerEquipCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"

FIELDS_AFTER(PlayerController, AgentPlayerCtrl, walkSpeed, runSpeed, climbSpeed, rotateSpeed, keepDistance,
             modelContainer)

namespace {

AgentMgr& Run() { return *AgentMgr::Instance(); }
float Total(FightAddition::Type type) { return Run().GetFightBuffTotal(type); }

void ShowFight() {
    FairyUIManager::Instance()->ShowPanelNew(PanelName::FightingPanel);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::KillNodePanel);
}

} // namespace

void AgentPlayerCtrl::OnCreated() {
    // Read before the base class sets itself up, while Instance still names the player of the
    // station before.
    last_ = dynamic_cast<AgentPlayerCtrl*>(Instance.Get());
    PlayerController::OnCreated();
    if (last_) { // until this one is ready to look, the other one does
        playerCamera->SetEnabled(false);
        SwitchSky(false);
    }
}

void AgentPlayerCtrl::OnFirstFrame() {
    PlayerController::OnFirstFrame();
    Listen(EngineNotifications::MissionStateChanged, &AgentPlayerCtrl::MissionStateChangedCallback);
    Listen(EngineNotifications::BehaviorAbleDie, &AgentPlayerCtrl::BehaviorAbleDieCallback);
}

void AgentPlayerCtrl::OnFrame() {
    // The exchange empties last_, so the takeover happens once, and before StepArrival, which
    // needs the offset it sets.
    if (AgentPlayerCtrl* last = std::exchange(last_, nullptr).Get())
        TakeOver(*last);
    StepArrival();
    StepInvincibility();
    if (walksOn_ && input::Input::Current().IsPressed("view"))
        ChangeView(curView == PlayerView::First ? PlayerView::Third : PlayerView::First);
}

// --- What he takes along

void AgentPlayerCtrl::InitHp() {
    maxHp = AgentMgr::FullHp();
    curHp = Run().playerCurHp;
}

void AgentPlayerCtrl::InitShield() {
    maxShield = Run().playerMaxShield();
    curShield = Run().playerCurShield();
}

// Keeps the run in step with this player, who is replaced at the next station. The shield is
// handed over only when one of its two values has changed.
void AgentPlayerCtrl::HealthChanged() {
    Run().playerCurHp = curHp;
    if (curShield != Run().playerCurShield() || maxShield != Run().playerMaxShield())
        Run().SetPlayerShield(curShield, maxShield);
}

void AgentPlayerCtrl::LoadWeapon() { HoldWeapon(Run().weapon); }

void AgentPlayerCtrl::CardUsedCallback() {
    // A use is counted only when the trial weapon really came into his hands.
    if (TryTrialWeapon(AgentMgr::FightsOfTrial - 1))
        Run().GetWeaponTrial()->SetUsedTimes(Run().GetWeaponTrial()->UsedTimes() + 1);
}

// The limit is inclusive. Were FightsOfTrial 3, a card could arm him at 0, 1 or 2 earlier uses and
// would then raise the count; OnRevive therefore allows 3 as well, because the running fight is
// already counted.
bool AgentPlayerCtrl::TryTrialWeapon(int mostUses) {
    const auto trial = Run().GetWeaponTrial();
    if (!trial || trial->UsedTimes() > mostUses ||
        !HoldWeapon(WeaponManager::InitWeaponData(std::to_string(trial->id), trial->level)))
        return false;
    EngineNotifications::RaiseWeaponChanged();
    return true;
}

// --- The fight

void AgentPlayerCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    // Only the step out of the briefing counts, so coming back from a pause or a revival neither
    // grants the shield bonus again nor rebuilds the body.
    if (old == MissionState::Briefing && current == MissionState::Sniping)
        BeginFight();
    else if (current == MissionState::Pass)
        After(2, &AgentPlayerCtrl::TryMove);
}

void AgentPlayerCtrl::BeginFight() {
    TryCreateEquip();
    // The bonus is a percentage of the full shield: 25 with a maximum of 200 adds 50.
    if (const float share = Total(FightAddition::Type::ShieldOnLevelStart); share > 0)
        AddCurShield(maxShield * share / 100);
}

// Heals by a fixed amount for the death of an npc, whatever killed it. Tool men, a dead player and
// full health are left out.
void AgentPlayerCtrl::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType) {
    const auto* npc = dynamic_cast<const NpcController*>(actor);
    const float hp = Total(FightAddition::Type::Bloodthirst);
    if (hp <= 0 || !npc || npc->toolMan || !IsAlive() || CheckFullHp())
        return;
    AddHp(hp);
    DebugUtil::Log("击杀目标，恢复" + std::to_string(hp) + "生命值！");
}

void AgentPlayerCtrl::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos pos,
                            HitType type, const std::function<void(PlayerController*)>& dieCallback) {
    if (IsInvincible() || !MissionCtrl::IsSniping() || type == HitType::None || pos == HitPos::None ||
        !IsAlive())
        return;
    // Weakened before the shield takes its part, so the bonuses spare the shield too. With 30
    // shield, a remaining damage of 50 empties it and costs 20 health.
    damage = Weaken(damage, type);
    const float held = std::min(curShield, damage);
    curShield -= held;
    curHp = std::max(0.f, curHp - (damage - held));
    HealthChanged();
    if (curHp > 0) {
        if (CheckHpError())
            EngineNotifications::RaisePlayerDead(true);
        // Cards get their say after the new health is stored: one kind of help while he lives,
        // another at zero, and only if that fails does he die.
        AgentCards::TryRestoreHpHurt();
    } else if (!AgentCards::TryRestoreHpDie()) {
        Die(dieCallback);
    }
    EngineNotifications::RaisePlayerInjured();
}

float AgentPlayerCtrl::Weaken(float damage, HitType type) const {
    if (type != HitType::Npc)
        return damage;
    // Only npc hits get here. A defence bonus of 250 divides the damage by 2.
    damage /= 1 + EquipmentManager::Instance()->GetBonusByType(AttributeprimeType::DefenseUp).Addvalue / 250;
    DebugUtil::Log("Player受到的伤害:" + std::to_string(damage));
    const float share = Total(FightAddition::Type::EnemyDamageDown);
    if (share <= 0)
        return damage;
    DebugUtil::Log("敌人伤害降低" + std::to_string(share * 100) + "%");
    return damage * std::max(0.01f, share);
}

void AgentPlayerCtrl::Die(const std::function<void(PlayerController*)>& dieCallback) {
    AudioManager::Instance()->PlaySound(GameSound::PlayerDie);
    EngineNotifications::RaiseAgentPlayerDie();
    MissionCtrl::Current()->SetCurMissionState(MissionState::Revive);
    if (dieCallback)
        dieCallback(this);
    if (equipCtrl_)
        equipCtrl_->OnDie();
    ShowBody();
}

float AgentPlayerCtrl::GetInvincibleDuration() {
    // A bonus of 5 gives 15 seconds; a negative total cannot push it below 10.
    return 10 + std::max(0.f, Total(FightAddition::Type::InvincibleTime));
}

void AgentPlayerCtrl::OnRevive() {
    if (equipCtrl_)
        equipCtrl_->OnRevive();
    if (AgentCtrl::Instance)
        AgentCtrl::Instance->Revive();
    EngineNotifications::RaiseAgentPlayerRevive();
    if (!TryTrialWeapon(AgentMgr::FightsOfTrial)) // also in the last of its fights
        LoadWeapon();
    // Health comes back before ShowBody, which asks IsAlive and would otherwise leave the body
    // lying in view.
    AddHp(AgentMgr::FullHp());
    ShowBody();
    ShowFight();
    playerCameraCtrl()->ResetFieldOfView();
    if (WeaponCtrl())
        WeaponCtrl()->Ready2Idle();
    EngineNotifications::RaiseAgentStatistics(AgentStatisticsType::Revive, 1);
    invincibleLeft_ = invincibleTime_ = GetInvincibleDuration();
    DebugUtil::Log("无敌时长：" + std::to_string(invincibleTime_));
}

void AgentPlayerCtrl::StepInvincibility() {
    if (!IsInvincible())
        return;
    // The check above looks at the time before this step, so listeners also get the final 0. After
    // 4 of 10 seconds they hear 0.6.
    invincibleLeft_ = std::max(0.f, invincibleLeft_ - GetWorld().clock.delta);
    EngineNotifications::RaiseAgentplayerRevive(invincibleLeft_ / invincibleTime_);
}

// --- His body

void AgentPlayerCtrl::TryCreateEquip() {
    const SceneObject* original = GetWorld().templates.Find("Prefabs/Player/Skin/Player_Real_New");
    if (!original || !modelContainer)
        return;
    if (equipCtrl_)
        equipCtrl_->Object().DestroyNow();
    equipCtrl_ = GetWorld().Clone(*original, modelContainer.Get(), {}).Get<PvpRealPlayerEquipCtrl>();
    equipCtrl_->Init(EquipmentManager::Instance()->GetCurEquipmentEntityList());
    ShowBody();
}

/// He sees himself over his shoulder, and when he lies there.
void AgentPlayerCtrl::ShowBody() {
    if (modelContainer)
        modelContainer->SetActive(!IsAlive() || (walksOn_ && curView == PlayerView::Third));
}
