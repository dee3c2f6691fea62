/*
 * Takes an actor through an optional wait, a fall and the landing. Enter picks the first state,
 * OnFrame counts the wait and turns the actor while he falls, and ChangeState does the work that
 * belongs to entering a state. The landing is not timed here: Fall hands the arc to
 * CurvesController, whose callback moves the state on.
 */
#include "gameplay/missions/actions/curves/Drop.h"

#include "core/DebugUtil.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/missions/actions/curves/CurvesController.h"

FIELDS(Drop, triggerEvents, originWaitTime, originAnimId, dropAnimId, endPoint, dropTime, endAnimId,
       completeEvents)

void Drop::Enter() {
    if (!IsActive() || !Actor())
        return;
    if (!endPoint)
        return DebugUtil::LogError("Drop endPoint null!=>" + Actor()->Name());
    ActionBase::Enter();
    ChangeState(originWaitTime > 0 && !originAnimId.empty() ? State::Origin : State::Drop);
    DebugUtil::Log("Drop Enter.=>" + Actor()->Name());
}

void Drop::OnFrame() {
    if (CurStatus() == Status::Deactivate || !Actor())
        return;
    const float seconds = GetWorld().clock.delta;
    switch (state) {
    case State::Origin:
        timer_ += seconds;
        if (timer_ >= originWaitTime)
            ChangeState(State::Drop);
        return;
    case State::Drop:
        return GetPlace().TurnAbout({0, 0, 1}, Actor()->CurRotateSpeed() * seconds, Space::World);
    case State::End: return ChangeState(State::Complete);
    default: return;
    }
}

void Drop::ChangeState(State next) {
    // Asking for the present state does nothing, so entering an order without a wait again during
    // its fall starts no second arc.
    if (std::exchange(state, next) == next || !Actor())
        return;
    switch (next) {
    case State::Origin: return Actor()->ChangeAnim(originAnimId);
    case State::Drop: return Fall();
    case State::End: return HitGround();
    case State::Complete:
        ThrowCompleteEvents(*this);
        return DebugUtil::Log("Drop Complete.=>" + Actor()->Name());
    case State::None: return;
    }
}

void Drop::Fall() {
    if (!endPoint)
        return;
    timer_ = 0;
    Actor()->ChangeAnim(dropAnimId);
    // The middle point lies above the end at the height of the start, so the arc sets off level
    // and then bends down: from (0, 10, 0) to (4, 0, 0) it is (4, 10, 0).
    const glm::vec3 start = GetPlace().Position(), end = endPoint->place.Position();
    CurvesController::Instance()->DoCurve(
        Object(), start, {end.x, start.y, end.z}, end, dropTime,
        WhileAlive([this] { ChangeState(endAnimId.empty() ? State::Complete : State::End); }));
}

void Drop::HitGround() {
    constexpr float force = 50;
    auto* npc = Object().Get<NpcController>();
    // The hit is as large as the health that is left.
    if (const NpcCollider* bone = BoneToHit(npc))
        npc->OnHit(npc->curHp, GetPlace().Position(), bone->CurCollider(), force, {0, 1, 0}, HitPos::Body,
                   HitType::Drop);
    Actor()->ChangeAnim(endAnimId);
}
