/*
 * Drives a computer player through the states of npcFSMMgr. Entering a state usually sets `timer_`
 * to 0, and its Do method adds the frame time until HasPassed lets it move on. Seeking leads to an
 * attack, the attack to a wait, and the wait to another attack or back to seeking. Hits lower the
 * health through LoseHp, and Flinch interrupts him only while he seeks. Init must run before
 * DoLogic, with `player` and `aiEntity` already filled in.
 */
#include "gameplay/pvp/PvpVirtualPlayerCtrl.h"

#include "app/audio/AudioManager.h"
#include "core/GameUtil.h"
#include "core/ModeNews.h"
#include "core/scene/GameObjectUtil.h"
#include "core/scene/PositionMgr.h"
#include "data/rows/Arsenal.h"
#include "engine/physics/Collider.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/pvp/PvpVirtualPlayerEquipCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace {

constexpr float SeekRotateSpeed = 50; ///< degrees a second
constexpr float HurtSeconds = 1;

float Draw(float least, float most) { return World::Current().random.Range(least, most); }
bool DrawHalf() { return GameUtil::GetRandom(0, 2) == 0; }

} // namespace

void PvpVirtualPlayerCtrl::OnCreated() {
    NpcController::OnCreated();
    // Made here because Init and the callbacks already change states.
    npcFSMMgr = std::make_unique<NpcFSMMgr>(*this);
}

void PvpVirtualPlayerCtrl::Init() {
    propId = GetPropIdByWeapon(player->weapon);
    InitHp();
    LoadModel();
    // After LoadModel, since it hides the renderer of the body that was loaded.
    LoadEquip();
    // Gone after the first life, hence the check.
    if (auto* collider = Object().Get<physics::Collider>())
        collider->DestroyNow();
    // Turn measures from this angle, so he must stand in his place before Init.
    facing_ = GetPlace().Local().Angles().y;
    InitAction();
}

void PvpVirtualPlayerCtrl::InitHp() { curHp = maxHp = aiEntity.hp; }

/// The body below the gear is there to be hit, and for those who wear nothing of their own.
void PvpVirtualPlayerCtrl::LoadEquip() {
    // The gear of the last life goes first, or two suits would hang on him.
    if (equipCtrl_)
        equipCtrl_->Object().DestroyNow();
    if (player->equipEntityList.empty())
        return;
    const SceneObject& skin = GetWorld().templates.Get("Prefabs/Player/Skin/Player_Virtual_New");
    equipCtrl_ = GameObjectUtil::Clone(skin, &Object()).Get<PvpVirtualPlayerEquipCtrl>();
    equipCtrl_->Init(*this, player->equipEntityList);
    // Only the drawing is switched off; the body still moves and can be hit.
    if (auto* body = npcModel_ ? npcModel_->Get<picture::ModelRenderer>() : nullptr)
        body->SetEnabled(false);
}

SceneObject* PvpVirtualPlayerCtrl::DressedHand() const { return equipCtrl_ ? equipCtrl_->Hand() : nullptr; }

// --- His will

void PvpVirtualPlayerCtrl::Begin(std::string_view animId) {
    timer_ = 0;
    ChangeAnim(animId);
}

bool PvpVirtualPlayerCtrl::HasPassed(float seconds, float limit) {
    // Adds the time itself, so call it once a frame. With a limit of 0.5, 0.48 plus 0.03 passes;
    // the timer restarts at 0 and the 0.01 too much is dropped.
    if ((timer_ += seconds) < limit)
        return false;
    timer_ = 0;
    return true;
}

void PvpVirtualPlayerCtrl::SeekOr(StateID state) {
    npcFSMMgr->ChangeState(killTarget ? state : StateID::Seek);
}

void PvpVirtualPlayerCtrl::OnSeek() {
    timer_ = 0;
    seekDuration_ = DrawSeekSeconds();
    isTurning_ = false;
}

void PvpVirtualPlayerCtrl::DoSeek(float seconds) {
    if (!HasPassed(seconds, seekDuration_))
        return LookAround(seconds);
    SeekTarget();
    // SeekTarget may find nobody; then Seek is asked for again.
    SeekOr(Habits().found);
}

// Standing and turning take turns, each for a drawn time. The idle time is 0 at first, so the
// first call already begins a turn.
void PvpVirtualPlayerCtrl::LookAround(float seconds) {
    seekTimer_ += seconds;
    if (isTurning_)
        Turn(seconds);
    if (seekTimer_ < (isTurning_ ? seekRotateDuration_ : seekIdleDuration_))
        return;
    seekTimer_ = 0;
    isTurning_ = !isTurning_;
    if (isTurning_) {
        // At 50 degrees a second this makes a turn of 50 to 75 degrees, unless a limit stops it.
        seekRotateDuration_ = Draw(1, 1.5f);
        turnsRight_ = DrawHalf();
        ChangeAnim(DrawHalf() ? "602" : "603");
    } else {
        seekIdleDuration_ = Draw(2, 4);
        ChangeAnim(Habits().standing[DrawHalf()]);
    }
}

void PvpVirtualPlayerCtrl::Turn(float seconds) {
    // Folded into -180 to 180: from 350 to 10 degrees is 20, not -340. Limits of 360 therefore
    // don't hold him back.
    const float away = std::remainder(GetPlace().Local().Angles().y - facing_, 360.f);
    // Checked before the step, so he can pass a limit by one frame's turn; after that he stays
    // there until the turning time is over.
    if (turnsRight_ ? away < right_ : away > -left_)
        GetPlace().Turn({0, (turnsRight_ ? 1.f : -1.f) * SeekRotateSpeed * seconds, 0});
}

void PvpVirtualPlayerCtrl::OnAttack() {
    // The damage comes when the model calls back, not when the state begins. It is set before the
    // animation starts, and on every attack, since each life loads its model anew.
    Model()->hitCallback = WhileAlive([this] { HitTarget(); });
    Begin("301");
}

void PvpVirtualPlayerCtrl::DoAttack(float seconds) {
    if (HasPassed(seconds, Habits().attackSeconds))
        npcFSMMgr->ChangeState(StateID::Wait);
    else if (killTarget)
        RotateToTarget(killTarget->place.Position(), seconds);
}

void PvpVirtualPlayerCtrl::DoWait(float seconds) {
    // Fires again without a new search if CanGoOn agrees.
    if (HasPassed(seconds, aiEntity.atkInterval))
        npcFSMMgr->ChangeState(CanGoOn() ? StateID::Attack : StateID::Seek);
}

void PvpVirtualPlayerCtrl::DoStrikeBack(float seconds) {
    if (!HasPassed(seconds, aiEntity.strikeBackInterval))
        return;
    SeekTarget();
    SeekOr(StateID::Attack);
}

void PvpVirtualPlayerCtrl::DoHurt(float seconds) {
    // The odds are percent: with 30, draws of 0 to 29 strike back.
    if (HasPassed(seconds, HurtSeconds))
        npcFSMMgr->ChangeState(GameUtil::GetRandom(0, 100) < aiEntity.strikeBackOdds ? StateID::StrikeBack
                                                                                     : StateID::Seek);
}

// --- What hits him

float PvpVirtualPlayerCtrl::WeighHit(float damage, HitPos pos, HitType type) {
    // Only bullets to the head get the bonus, which is percent: 40 damage with a bonus of 25
    // becomes 50.
    if (type != HitType::Bullet || pos != HitPos::Head)
        return damage;
    const EquipBonus bonus =
        EquipmentManager::Instance()->GetBonusByType(AttributeprimeType::CritDamagePercent);
    return damage * (1 + bonus.Addvalue / 100);
}

void PvpVirtualPlayerCtrl::LoseHp(float damage, HitPos pos, HitType type) {
    // Stops at 0: with 30 left, a hit of 50 gives an old value of 30 and a new one of 0, and the
    // bar gets both.
    const float old = std::exchange(curHp, std::max(0.f, curHp - damage));
    SetCurHitType(type);
    curHitPos_ = pos;
    SceneObject* head = Object().Child(std::size_t{0});
    // The bar appears with the first hit and is kept for later ones.
    if (!hurtItem_ && head)
        hurtItem_ = FightSigns::showBar(FightSigns::Bar::Rival, maxHp, *head);
    if (hurtItem_)
        hurtItem_->Hurt(maxHp, old, curHp);
}

void PvpVirtualPlayerCtrl::ShowHurtNumber(float damage, HitPos pos) const {
    // The fraction is cut off for display: 37.9 shows as 37.
    EngineNotifications::RaiseKillItemHurtNumAction(
        static_cast<int>(damage), pos == HitPos::Head,
        PositionMgr::Instance()->GetLocalPosHited(GetPlace().Position()));
}

void PvpVirtualPlayerCtrl::Flinch() {
    if (CurHitType() == HitType::Bullet)
        AudioManager::Instance()->PlaySound(GameSound::HitNpc);
    // Aiming, firing and waiting go on undisturbed.
    if (npcFSMMgr->CurStateID() == StateID::Seek)
        npcFSMMgr->ChangeState(StateID::Hurt);
}

void PvpVirtualPlayerCtrl::Drop() {
    if (Model())
        Model()->UnloadProp(false);
}
