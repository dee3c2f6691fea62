/*
 * Runs an attack order as a state machine: after a delay and a wait at the start, Seek() picks a
 * target, Engage() names the state to go on in, and Fight() runs in each frame while the target
 * lives. A dead target leads back to Seek(). When none is left the order completes, except in a
 * mode with isRun, where the search goes on.
 */
#include "gameplay/missions/actions/attacks/Attack.h"

#include "app/ModeRules.h"
#include "core/DebugUtil.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

#include <utility>

FIELDS(Attack::KillTarget, obj)
FIELDS_AFTER(ActionEntry, Attack::Order, originWaitTime, originAnimId, type, killTargets, waitAnimId,
             attackToPlayer, attackToNpc, attackForce, panicLevel, panicRadius)

namespace {

bool IsLeft(const SceneObject& object, TargetType type) {
    if (const auto* npc = object.Get<NpcController>(); npc && type == TargetType::Npc)
        return npc->IsAlive();
    const auto* prop = object.Get<ScenePropController>();
    // A prop is left to attack as long as isActive is false, while CheckTargetAlive() goes by its
    // curHp.
    return prop && type == TargetType::Prop && !prop->isActive;
}

} // namespace

void Attack::Order::SeekTarget() {
    // Cleared first, so that null remains when nobody is left, which Seek() takes as the end of
    // the order.
    curTarget = nullptr;
    if (type == TargetType::Player) {
        const MissionCtrl* mission = MissionCtrl::Current();
        if (const PlayerController* player = mission ? mission->PlayerCtrl() : nullptr;
            player && player->curHp > 0)
            curTarget = &player->Object();
        return;
    }
    // The order of the list decides, not the distance.
    const auto found = std::ranges::find_if(
        killTargets, [this](const KillTarget& each) { return each.obj && IsLeft(*each.obj, type); });
    if (found != killTargets.end())
        curTarget = found->obj;
}

bool Attack::CheckTargetAlive(const SceneObject* target) {
    if (!target)
        return false;
    if (const auto* player = target->Get<PlayerController>())
        return player->IsAlive();
    if (const auto* npc = target->Get<NpcController>())
        return npc->IsAlive();
    const auto* prop = target->Get<ScenePropController>();
    return prop && prop->curHp > 0;
}

void Attack::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    const Order& order = CurOrder();
    if (order.killTargets.empty() && order.type == TargetType::Npc)
        return DebugUtil::LogError(ScriptName() + " Npc null!=>" + Actor()->Name());
    // Unlike the case above this only logs: the order is still entered, and Seek() then finds no
    // target.
    if (order.killTargets.empty() && order.type == TargetType::Prop)
        DebugUtil::LogError(ScriptName() + " Prop null!=>" + Actor()->Name());
    ActionBase::Enter();
    // Kept only if none is held yet, so entering twice without Exit() does not replace the first
    // rotation with one turned towards a target.
    if (const auto* npc = Object().Get<NpcController>(); npc && npc->CurVehicle() && !seat_)
        seat_ = GetPlace().Local().rotation;
    if (order.delay > 0)
        ChangeState(State::Delay);
    else
        BeginAfterDelay();
    DebugUtil::Log(ScriptName() + " Enter.=>" + Actor()->Name());
}

void Attack::Exit() {
    // Emptied here so that the next Enter() can keep a new rotation. A dead actor stays as he is
    // turned.
    if (const auto seat = std::exchange(seat_, {}); seat && Actor()->IsAlive())
        GetPlace().SetLocalRotation(*seat);
    ActionBase::Exit();
}

void Attack::BeginAfterDelay() { ChangeState(CurOrder().originWaitTime > 0 ? State::Origin : State::Seek); }

void Attack::OnFrame() {
    if (CurStatus() != Status::Activate || !Actor())
        return;
    Order& order = CurOrder();
    const float seconds = GetWorld().clock.delta;
    switch (order.state) {
    case State::Delay:
        order.delay -= seconds;
        if (order.delay <= 0)
            BeginAfterDelay();
        return;
    case State::Origin:
    case State::Wait: return Pause(order, seconds);
    case State::Seek: return Seek();
    case State::Near:
    case State::Kill:
        // Tested before each Fight(), which can therefore count on a target that is not null.
        return CheckTargetAlive(order.curTarget.Get()) ? Fight(seconds) : ChangeState(State::Seek);
    default: return;
    }
}

void Attack::Pause(Order& order, float seconds) {
    order.timerWait += seconds;
    if (order.timerWait < (order.state == State::Origin ? order.originWaitTime : SecondsOfWait()))
        return;
    // Origin and Wait share this timer, so the next pause has to find it at zero.
    order.timerWait = 0;
    ChangeState(State::Seek);
}

void Attack::Seek() {
    Order& order = CurOrder();
    order.SeekTarget();
    // Null is handed on too, so the NPC does not keep a target that is gone.
    if (auto* npc = Object().Get<NpcController>())
        npc->killTarget = order.curTarget;
    if (order.curTarget)
        ChangeState(Engage());
    else if (!ModeRules::Current().isRun)
        ChangeState(State::Complete);
}

void Attack::ChangeState(State state) {
    Order& order = CurOrder();
    // There is no test for an unchanged state: each call with Complete throws the complete events
    // again.
    order.state = state;
    if (state == State::Origin)
        Actor()->ChangeAnim(order.originAnimId);
    if (state != State::Complete)
        return;
    Actor()->ChangeAnim(order.waitAnimId.empty() ? Actor()->DefaultAnim(StateID::Idle) : order.waitAnimId);
    ThrowCompleteEvents(order);
    DebugUtil::Log(ScriptName() + " Complete.=>" + Actor()->Name());
}

// Needs a current target, since curTarget is used without a test.
void Attack::FaceTarget() { Actor()->LookAtTarget(true, CurOrder().curTarget->place.Position()); }

// The panic spreads from where the attacker is, not from the target; without a current mission
// nothing happens.
void Attack::SpreadPanic(const Order& order, const SceneObject* spared) const {
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->CreatePanic(GetPlace().Position(), order.panicRadius, order.panicLevel, spared);
}
