// How people move: animations, turning, falls.
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "engine/world/World.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/missions/actions/ActionBase.h"

namespace {

// Turns animation ids into movement and handles turning and falling. ChangeAnim splits an id into
// state and variant, feeds the animator and sets the speed that belongs to the state. A fall
// begins in OnDrop, which waits half a second before it sets isDrop; LogicDrop then moves the body
// down step by step. When the time is up, DropDie sends a deadly hit through OnHit, so a fall ends
// by the same path as a shot.
constexpr float SecondsUntilFall = 0.5f;

/// The parameter that chooses among the animations of a state. Empty: there is only one.
std::string_view VariantOf(StateID state) {
    switch (state) {
    case StateID::Idle:
    case StateID::Idle_2: return "IdleAction";
    case StateID::Walk: return "WalkAction";
    case StateID::Attack: return "AttackAction";
    case StateID::Die: return "DieAction";
    case StateID::Special: return "SpecialAction";
    case StateID::Climb: return "ClimbAction";
    case StateID::Run: return "RunAction";
    case StateID::Drop: return "DropAction";
    case StateID::Jump: return "JumpAction";
    default: return "";
    }
}

} // namespace

void NpcController::ChangeAnim(std::string_view animId) {
    // The same id again changes nothing, so a speed set through SetCurMoveSpeed survives it.
    if (animId.empty() || animId == curAnimId_)
        return;
    curAnimId_ = animId;
    const int id = GameUtil::ToInt(animId);
    // The hundreds are the state and the rest is the variant: "801" gives state 8 and variant 1.
    // Without an animator the id, the speed and the notification still follow.
    const auto state = static_cast<StateID>(id / 100);
    if (animator_) {
        animator_->Set("StateID", static_cast<float>(static_cast<int>(state)));
        animator_->Set(VariantOf(state), static_cast<float>(id % 100));
    }
    curMoveSpeed_ = SpeedOf(state);
    EngineNotifications::RaiseNpcAnimChanged(this, curAnimId_);
}

float NpcController::SpeedOf(StateID state) const {
    switch (state) {
    case StateID::Walk: return walkSpeed;
    case StateID::Climb: return climbSpeed;
    case StateID::Run:
    case StateID::Drop: return runSpeed;
    case StateID::Jump: return jumpSpeed;
    default: return 0;
    }
}

std::string NpcController::DefaultAnim(StateID state) const {
    switch (state) {
    case StateID::Idle: return "101";
    case StateID::Walk: return "201";
    case StateID::Run: return "801";
    // ChangeAnim ignores an empty id, so the current animation goes on.
    default: return "";
    }
}

bool NpcController::ReachTarget(bool ignoreY, glm::vec3 target) {
    const glm::vec3 position = GetPlace().Position();
    return ignoreY ? GameObjectUtil::ReachTargetIgnoreY(position, target, keepDistance)
                   : GameObjectUtil::ReachTargetIgnoreXZ(position, target, keepDistance);
}

void NpcController::LookAtTarget(bool smoothly, glm::vec3 target) {
    if (smoothly)
        return RotateToTarget(target, GetWorld().clock.delta);
    // Takes its own height for the target's, so that the body turns without tilting.
    GetPlace().LookAt({target.x, GetPlace().Position().y, target.z});
}

void NpcController::RotateToTarget(glm::vec3 point, float speed, float seconds) {
    // Without a goal the rotation stays. A speed of 8 and a step of 0.02 s give a share of 0.16,
    // so this must be called frame after frame to finish the turn.
    if (const auto goal = Transform::Looking(GameObjectUtil::IgnoreY(point - GetPlace().Position())))
        GetPlace().SetRotation(Between(GetPlace().Rotation(), *goal, speed * seconds));
}

void NpcController::ExitAction() {
    if (curAction_)
        curAction_->Exit();
    curAction_ = nullptr;
}

void NpcController::OnDrop() {
    ExitAction();
    ChangeAnim(dropAnim);
    if (NpcCollider* shin = BoneToHit(this, animation::Limb::LowerLegLeft))
        shin->NoticeScenery(true);
    After(SecondsUntilFall, [this] {
        dropVelocityCur_ = 0;
        isDrop = true;
    });
}

void NpcController::LogicDrop(float seconds) {
    dropTimer_ += seconds;
    // Ends a fall that meets nothing. With the default values the speed reaches 20 after 2 s, and
    // 5 s make about 80 metres.
    if (dropTimer_ >= dropTimeMax) {
        isDrop = false;
        dropTimer_ = 0;
        return DropDie();
    }
    if (dropVelocityCur_ < dropVelocityMax)
        dropVelocityCur_ += seconds * dropAceleratedVeocity;
    GetPlace().Move({0, -dropVelocityCur_ * seconds, 0});
}

void NpcController::DropDie() {
    DebugUtil::LogTrace(Name() + " drop die.");
    DieOf(HitType::Drop, animation::Limb::LowerLegLeft);
}

void NpcController::DieOf(HitType type, animation::Limb limb) {
    const NpcCollider* bone = BoneToHit(this, limb);
    // Damage equal to curHp is just enough to kill, and HitPos::Body keeps the head bonus out.
    // OnHit still applies its own rules, so the invincible survive.
    OnHit(curHp, bone ? bone->GetPlace().Position() : GetPlace().Position(),
          bone ? bone->CurCollider() : nullptr, 0, glm::vec3(0), HitPos::Body, type);
}
