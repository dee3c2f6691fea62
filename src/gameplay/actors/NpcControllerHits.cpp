// How people are hurt and die.
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/outlines/HighlightingCtrl.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/ModeNews.h"
#include "core/scene/GameObjectUtil.h"
#include "core/scene/PositionMgr.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

// Carries a hit from the first test to the last statistic. OnHit asks IgnoresHit, adds the head
// bonus, lowers curHp and goes on to Die or, after a shot that did not kill, to Survive. Die
// reports the death at once, but when a bullet kills a target of the mission the rest waits in
// heldDeath_ until KillShow calls ShowDeath. Both ways end in OnDead, which ends the action, lets
// the body fall and clears the signs. Revive takes back the layer, the last hit and the panics,
// then makes the person anew through Init.
constexpr float MostOfBoss = 0.3f; ///< share of a boss's life that one hit can take
constexpr float SecondsOfCorpse = 3.5f;
constexpr float ArmsLength = 0.4f; ///< from a ladder

// BulletSpread counts as the player's here but is no shot for IsShot: invincible2Player stops it,
// yet it adds no damage statistic and never leads to Survive.
bool IsFromPlayer(HitType type) {
    return type == HitType::Bullet || type == HitType::RPG || type == HitType::BulletSpread;
}
bool IsShot(HitType type) { return type == HitType::Bullet || type == HitType::RPG; }

AgentStatisticsType KindOfKill(HitType type, HitPos pos) {
    if (type == HitType::Bullet && pos == HitPos::Head)
        return AgentStatisticsType::HeadKill;
    // PropKill is also what a bullet in the body would get, so ask HasKindOfKill first, as OnDead
    // does.
    return type == HitType::RPG ? AgentStatisticsType::SpecialWeaponKill : AgentStatisticsType::PropKill;
}
bool HasKindOfKill(HitType type, HitPos pos) {
    using enum HitType;
    return (type == Bullet && pos == HitPos::Head) || type == Collide || type == Electric || type == Bomb ||
           type == Gas || type == RPG;
}

} // namespace

bool NpcController::IgnoresHit(HitType type) const {
    // The dead must be turned away here, or a second hit would run Die again and count the kill
    // twice.
    if (!IsAlive() || invincible2All || (invincible2Player && IsFromPlayer(type)))
        return true;
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return false;
    const MissionState state = mission->CurMissionState();
    // In a run hits count only while the state is Sniping; elsewhere only KillCam and Pass stop
    // them.
    return state == MissionState::KillCam || state == MissionState::Pass ||
           (ModeRules::Current().isRun && state != MissionState::Sniping);
}

void NpcController::OnHit(float damage, glm::vec3 /*point*/, physics::Collider* collider, float force,
                          glm::vec3 direction, HitPos pos, HitType type) {
    if (IgnoresHit(type))
        return;
    // The bonus comes before the limit for bosses, so even a head shot takes at most 30 from a
    // boss with a maxHp of 100.
    damage = AddHeadBonus(damage, pos, type);
    if (npcType == NpcType::Boss && type != HitType::Drop) // or he would stand where nothing bears him
        damage = std::min(damage, maxHp * MostOfBoss);
    const float old = std::exchange(curHp, std::max(0.f, curHp - damage));
    curHitType_ = type;
    curHitPos_ = pos;
    UpdateHpBar(old);
    const HitInfo hit{damage, collider ? &collider->Object() : nullptr, force, direction, pos, type};
    if (!IsAlive())
        Die(hit);
    else if (IsShot(type))
        Survive(hit);
    if (!IsShot(type))
        return;
    // Counts the strength of the hit, not the life lost: 250.7 against 100 left adds 250.
    EngineNotifications::RaiseAgentStatistics(AgentStatisticsType::Damage, std::trunc(damage));
    EngineNotifications::RaiseHitTargetAction();
}

int NpcController::HitsToFall() const {
    constexpr float nothing = 0.01f; // of a hit
    // A boss with 100 of 100 needs 100 / 30 = 3.33, so 4 hits; with 30 left it is 1. Taking off
    // 0.01 keeps a rounding remainder from adding a hit. For others IsAlive gives 1 or 0.
    return npcType == NpcType::Boss ? static_cast<int>(std::ceil(curHp / (maxHp * MostOfBoss) - nothing))
                                    : IsAlive();
}

void NpcController::Survive(const HitInfo& hit) {
    EngineNotifications::RaiseBehaviorAbleNotKill();
    TryEffectedByPanic(PanicLevel::Level_3, GetPlace().Position());
    ShowHurtNumber(hit);
}

void NpcController::Die(const HitInfo& hit) {
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Dead));
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->RegisterBehaviorAbleDie(*this);
    EngineNotifications::RaiseBehaviorAbleDie(this, hit.type);
    const MissionCtrl* mission = MissionCtrl::Current();
    // While the death is held curHp is already 0, so IgnoresHit refuses further hits and
    // heldDeath_ stays as it is. The fall, the reward and TargetDead come only with ShowDeath.
    if (hit.type == HitType::Bullet && mission && mission->CheckTarget(*this)) {
        heldDeath_ = hit;
        return Listen(EngineNotifications::KillShow, &NpcController::ShowDeath);
    }
    OnDead(hit);
    if (hit.type == HitType::Bullet)
        AudioManager::Instance()->PlaySound(GameSound::HitNpc);
}

void NpcController::ShowDeath() {
    OnDead(heldDeath_);
    AudioManager::Instance()->StopSound(GameSound::BulletFly);
    AudioManager::Instance()->PlaySound(GameSound::HitNpc);
}

void NpcController::OnDead(const HitInfo& hit) {
    ExitAction();
    DropReward(hit);
    if (npcModelCtrl_)
        npcModelCtrl_->UnloadProp(false);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::TargetDead, nullptr, &Object());
    Fall(hit);
    if (dieHide)
        HideAfter(SecondsOfCorpse);
    HideSigns();
    const MissionCtrl* mission = MissionCtrl::Current();
    if (mission && mission->CheckKillTarget(*this)) {
        FightSigns::showKillTip(curHitType_, curHitPos_);
        ShowHurtNumber(hit);
    }
    // Otherwise the notification could still put a life bar over the corpse.
    StopListening(EngineNotifications::ShowAction, &NpcController::ShowAction);
    if (npcType == NpcType::Teammate) // no enemy
        return;
    EngineNotifications::RaiseAgentStatistics(AgentStatisticsType::Kill, 1);
    if (HasKindOfKill(hit.type, hit.pos))
        EngineNotifications::RaiseAgentStatistics(KindOfKill(hit.type, hit.pos), 1);
}

void NpcController::Fall(const HitInfo& hit) {
    if (!npcModelCtrl_)
        return;
    const auto* bone = hit.bone ? hit.bone->Get<NpcCollider>() : nullptr;
    const std::string anim = diePosture.GetDieAnim(hit.type, bone && bone->Bone() == animation::Limb::Hips);
    // A death animation takes the place of the ragdoll: no force, no step off the ladder and no
    // OnRiderFalls.
    if (!anim.empty())
        return ChangeAnim(anim);
    // The animator has to let go of the bones before the ragdoll moves them.
    if (animator_)
        animator_->SetEnabled(false);
    // Towards the wall behind the ladder it would stick there, or bounce off anywhere.
    const bool isOnLadder = wayOffLadder != glm::vec3(0);
    const glm::vec3 way = isOnLadder ? Normal(wayOffLadder) : hit.direction;
    if (isOnLadder)
        GetPlace().Move(way * ArmsLength, Space::World);
    npcModelCtrl_->SetRagdollState(RagdollState::Ragdolled);
    npcModelCtrl_->AddForce(hit.bone.Get(), way, hit.force);
    if (VehicleController* vehicle = CurVehicle())
        vehicle->OnRiderFalls(*this);
}

/// With a new body: the old one lies.
void NpcController::Revive(float safeSeconds) {
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->RemoveNpc(*this); // from the dead, too
    // Takes back the Layer_Dead that Die has set.
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Npc));
    curHitType_ = HitType::None;
    curHitPos_ = HitPos::None;
    // Without ablePanicOverride a single old entry would keep it from ever being frightened again.
    effectedPanics.clear();
    Init();
    SetInvincible(true);
    After(safeSeconds, [this] { SetInvincible(false); });
}

void NpcController::HideSigns() {
    SetViewEffectVisable(false);
    isDrop = false;
    if (hlCtrl_)
        hlCtrl_->Hide();
    // Null is never this person, so a lock effect that still plays is hidden.
    RPGLockTarget(nullptr);
}

void NpcController::ShowHurtNumber(const HitInfo& hit) const {
    // The number appears at the bone, so a hit without a collider shows none.
    if (toolMan || !hit.bone)
        return;
    EngineNotifications::RaiseKillItemHurtNumAction(
        static_cast<int>(hit.damage), hit.pos == HitPos::Head,
        PositionMgr::Instance()->GetLocalPosHited(hit.bone->place.Position()));
}
