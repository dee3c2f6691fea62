/*
 * Plays the opponent of a duel on top of the shared states of PvpVirtualPlayerCtrl. Play starts a
 * life in Idle, and the end of the briefing sends him seeking. A found player is aimed at, then
 * fired at, and HitTarget deals the damage. A deadly hit only starts the kill camera; ShowDeath
 * lets him fall later and reports the point to the match.
 */
#include "gameplay/pvp/PvpSoloVirtualPlayerCtrl.h"

#include "app/audio/AudioManager.h"
#include "core/FightNews.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/pvp/BornPoint.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSoloCtrl.h"

namespace {
constexpr float AimDuration = 2, AimTurnSpeed = 1.5f;
}

void PvpSoloVirtualPlayerCtrl::Play(PvpSoloCtrl& match, const std::shared_ptr<Player>& played,
                                    const PvpAIEntity& row, const SceneObject& point) {
    // Everything here is set before Init, which reads the health from the row and the gear from
    // the player.
    ctrl_ = &match;
    player = played;
    aiEntity = row;
    npcEntityId = "502";
    // A point without a BornPoint leaves the limits as they are, 360 degrees to each side at
    // first.
    if (const auto* limits = point.Get<BornPoint>()) {
        left_ = limits->eulerAnglesLeft;
        right_ = limits->eulerAnglesRight;
    }
    Init();
}

void PvpSoloVirtualPlayerCtrl::InitAction() {
    AfterFrames(1, [this] {
        // Cleared before Idle starts its animation, so that the id from the last life is gone.
        curAnimId_.clear();
        npcFSMMgr->ChangeState(StateID::Idle);
    });
}

void PvpSoloVirtualPlayerCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    // Other changes are ignored, so the kill camera doesn't set him seeking again.
    if (old == MissionState::Briefing && current == MissionState::Sniping)
        npcFSMMgr->ChangeState(StateID::Seek);
}

const PvpVirtualPlayerCtrl::Manners& PvpSoloVirtualPlayerCtrl::Habits() const {
    static constexpr Manners manners{{"101", "103"}, "103", 0.5f, StateID::Aim};
    return manners;
}

float PvpSoloVirtualPlayerCtrl::DrawSeekSeconds() {
    return GetWorld().random.Range(aiEntity.seekDurationMin, aiEntity.seekDurationMax);
}

void PvpSoloVirtualPlayerCtrl::SeekTarget() {
    // A player without health is not taken; killTarget then stays as it was.
    if (PlayerController* found = MissionCtrl::Player(); found && found->curHp > 0)
        killTarget = &found->Object();
}

void PvpSoloVirtualPlayerCtrl::DoAim(float seconds) {
    // Turns towards the target for two seconds, then fires; HasPassed has set the timer back by
    // then.
    if (HasPassed(seconds, AimDuration))
        npcFSMMgr->ChangeState(StateID::Attack);
    else if (killTarget)
        RotateToTarget(killTarget->place.Position(), AimTurnSpeed, seconds);
}

void PvpSoloVirtualPlayerCtrl::HitTarget() {
    auto* hit = killTarget ? killTarget->Get<PlayerController>() : nullptr;
    if (!hit)
        return;
    const glm::vec3 at = hit->GetPlace().Position();
    // No ray is cast: once he has a target the shot lands on the body, with the damage of his row.
    hit->OnHit(aiEntity.damage, at, nullptr, 0, Normal(at - GetPlace().Position()), HitPos::Body,
               HitType::Bullet);
    FightSigns::showHurtArrow(Object());
}

void PvpSoloVirtualPlayerCtrl::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3,
                                     HitPos pos, HitType type) {
    // A second hit during the kill camera stops here, as his health is already 0.
    if (!IsAlive() || !ctrl_ || !ctrl_->IsFighting())
        return;
    damage = WeighHit(damage, pos, type);
    if (type == HitType::Bullet)
        ShowHurtNumber(damage, pos);
    LoseHp(damage, pos, type);
    if (IsAlive())
        return Flinch();
    // Listens before the state changes, so that a KillShow raised during the change is heard too.
    Listen(EngineNotifications::KillShow, &PvpSoloVirtualPlayerCtrl::ShowDeath);
    ctrl_->SetCurMissionState(MissionState::KillCam);
    if (!ctrl_->cameraKill)
        EngineNotifications::RaiseKill();
}

/// The kill camera has arrived.
void PvpSoloVirtualPlayerCtrl::ShowDeath() {
    Drop();
    npcFSMMgr->ChangeState(StateID::Die);
    if (CurHitType() == HitType::Bullet) {
        AudioManager::Instance()->StopSound(GameSound::BulletFly);
        AudioManager::Instance()->PlaySound(GameSound::HitNpc);
    }
    // Last, when he already lies there: this records the point.
    ctrl_->OtherDied(CurHitPos());
}
