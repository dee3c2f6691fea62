#include "gameplay/pvp/PvpMultiVirtualPlayerCtrl.h"

#include "app/audio/AudioManager.h"
#include "app/outlines/HighlightingMgr.h"
#include "app/ui/FairyUIManager.h"
#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/fights/NpcInvincible.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSigns.h"
#include "gameplay/pvp/PvpVirtualPlayerEquipCtrl.h"

FIELDS_AFTER(NpcController, PvpMultiVirtualPlayerCtrl, firstSeek, hlDuration)

namespace {
constexpr float SecondsOfBody = 2; ///< that it lies there
}

void PvpMultiVirtualPlayerCtrl::Play(PvpMultiCtrl& match, const std::shared_ptr<Player>& played,
                                     const PvpAIEntity& row, PvpCamp side) {
    ctrl_ = &match;
    player = played;
    aiEntity = row;
    camp_ = side;
    npcEntityId = side == PvpCamp::Allied ? "501" : "502";
    Init();
}

/// The outline goes around all that he wears.
void PvpMultiVirtualPlayerCtrl::Init() {
    PvpVirtualPlayerCtrl::Init();
    const HighlightingMgr& colours = *HighlightingMgr::Instance();
    hlCtrl_ = &HighlightingMgr::InitHighlightingCtrl(Object(), camp_ == PvpCamp::Allied ? colours.alliedColor
                                                                                        : colours.enemyColor);
}

void PvpMultiVirtualPlayerCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old == MissionState::None && current == MissionState::Briefing)
        npcFSMMgr->ChangeState(StateID::Idle);
    else if (old == MissionState::Briefing && current == MissionState::Sniping)
        npcFSMMgr->ChangeState(StateID::Seek);
}

void PvpMultiVirtualPlayerCtrl::Relive() {
    SetInvincible(true);
    npcFSMMgr->ChangeState(StateID::Seek);
}

void PvpMultiVirtualPlayerCtrl::SetInvincible(bool invincible) {
    isInvincible_ = invincible;
    invincibleTimer_ = 0;
    NpcInvincible* shell = Model() ? Model()->invincibleCtrl.Get() : nullptr;
    if (!shell)
        return;
    if (invincible)
        shell->ShowInvincibleEffect();
    else
        shell->HideInvincibleEffect();
}

void PvpMultiVirtualPlayerCtrl::OnFrame() {
    const float seconds = GetWorld().clock.delta;
    if (isInvincible_ && (invincibleTimer_ += seconds) >= PvpPlayerCtrl::invincibleDuration)
        SetInvincible(false);
    if (hlCtrl_ && hlCtrl_->IsShown() && (hlTimer_ += seconds) >= hlDuration)
        ShowOutline(false);
}

void PvpMultiVirtualPlayerCtrl::ShowOutline(bool shows) {
    hlTimer_ = 0;
    if (!hlCtrl_)
        return;
    if (shows)
        hlCtrl_->Show(true);
    else
        hlCtrl_->Hide();
}

// --- His will

const PvpVirtualPlayerCtrl::Manners& PvpMultiVirtualPlayerCtrl::Habits() const {
    static constexpr Manners manners{{"101", "102"}, "104", 0.7f, StateID::Attack};
    return manners;
}

float PvpMultiVirtualPlayerCtrl::DrawSeekSeconds() {
    return firstSeek ? GetWorld().random.Range(aiEntity.seekDurationMin, aiEntity.seekDurationMax)
                     : GetWorld().random.Range(aiEntity.reSeekDurationMin, aiEntity.reSeekDurationMax);
}

void PvpMultiVirtualPlayerCtrl::OnSeek() {
    PvpVirtualPlayerCtrl::OnSeek();
    seekIdleDuration_ = 0;
}

/// Whoever strikes back has not looked around to the end.
void PvpMultiVirtualPlayerCtrl::SeekTarget() {
    if (npcFSMMgr->CurStateID() == StateID::Seek)
        firstSeek = false;
    killTarget = ctrl_->GetTarget(camp_ == PvpCamp::Enemy ? PvpCamp::Allied : PvpCamp::Enemy, *this);
}

bool PvpMultiVirtualPlayerCtrl::CanGoOn() const { return IsTargetAlive() && ctrl_->Sees(*this, *killTarget); }

bool PvpMultiVirtualPlayerCtrl::IsTargetAlive() const {
    if (!killTarget)
        return false;
    const auto* self = killTarget->Get<PlayerController>();
    const auto* other = killTarget->Get<NpcController>();
    return (self && self->IsAlive()) || (other && other->IsAlive());
}

void PvpMultiVirtualPlayerCtrl::HitTarget() {
    if (!CanGoOn() || !ctrl_->IsFighting())
        return;
    const glm::vec3 here = GetPlace().Position(), there = killTarget->place.Position();
    std::shared_ptr<Player> victim;
    if (auto* self = killTarget->Get<PvpPlayerCtrl>()) {
        victim = self->player;
        self->OnHit(aiEntity.damage, there, nullptr, 0, Normal(there - here), HitPos::Body, HitType::Npc);
    } else if (auto* other = killTarget->Get<PvpMultiVirtualPlayerCtrl>()) {
        victim = other->player;
        other->OnHit(aiEntity.damage, there, nullptr, 20, Normal(GameObjectUtil::IgnoreY(there - here)),
                     HitPos::Body, HitType::Npc);
    }
    if (victim && !IsTargetAlive())
        ctrl_->CountKill(*this, *victim);
}

// --- What hits him

bool PvpMultiVirtualPlayerCtrl::Wards(HitType type) const {
    const bool isByPlayer = type == HitType::Bullet;
    if (isByPlayer && camp_ == PvpCamp::Allied) {
        PvpSigns::warn("pvpwarning3_key", false, true);
        return true;
    }
    if (isInvincible_ && isByPlayer)
        FairyUIManager::Instance()->ShowTipWindow("Invincible_key");
    return isInvincible_ || !IsAlive();
}

void PvpMultiVirtualPlayerCtrl::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3,
                                      HitPos pos, HitType type) {
    if (!ctrl_ || !ctrl_->IsFighting() || Wards(type))
        return;
    damage = WeighHit(damage, pos, type);
    LoseHp(damage, pos, type);
    if (type == HitType::Bullet)
        ShowHurtNumber(damage, pos);
    if (!IsAlive())
        return Fall(pos, type);
    Flinch();
    if (hlCtrl_ && !hlCtrl_->IsShown())
        ShowOutline(true);
}

void PvpMultiVirtualPlayerCtrl::Fall(HitPos pos, HitType type) {
    Drop();
    npcFSMMgr->ChangeState(StateID::Die);
    ShowOutline(false);
    ctrl_->OtherDied(*this);
    if (type != HitType::Bullet)
        return;
    ctrl_->CountOwnKill(*player, pos);
    FightSigns::showKillTip(type, pos);
    AudioManager::Instance()->PlaySound(GameSound::HitNpc);
    CoroutineHelper::StartYieldWaitSecondsCallback(
        0.3f, [] { AudioManager::Instance()->PlaySound(GameSound::KillAI); });
}

void PvpMultiVirtualPlayerCtrl::DoDie(float seconds) {
    if (timer_ >= SecondsOfBody || (timer_ += seconds) < SecondsOfBody)
        return;
    if (npcModel_)
        npcModel_->SetActive(false);
    if (equipCtrl_)
        equipCtrl_->Object().SetActive(false);
    EngineNotifications::RaiseClearUnloadedProp(this);
}
