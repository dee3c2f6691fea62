/*
 * Leads an actor through a list of leaps, each with a delay, a wait before it and a wait after it.
 * Progress is kept in the order itself, as its state and timer, and CurIndex tells which order is
 * meant. OnFrame drives the waits only; during the leap it does nothing, and the callback that
 * TakeOff gives to CurvesController goes on with Land. All work that belongs to a new state starts
 * in ChangeState.
 */
#include "gameplay/missions/actions/curves/Jump.h"

#include "core/DebugUtil.h"
#include "gameplay/missions/actions/curves/CurvesController.h"

FIELDS(Jump, jumpActions)
FIELDS_AFTER(ActionEntry, Jump::JumpAction, originWaitTime, originAnimId, jumpAnimId, endWaitTime, endAnimId,
             jumpTime, startPoint, middlePoint, endPoint)

Jump::JumpAction* Jump::Entry(std::size_t index) {
    return index < jumpActions.size() ? &jumpActions[index] : nullptr;
}

void Jump::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    const JumpAction& action = CurJumpAction();
    if (!action.middlePoint || !action.endPoint)
        return DebugUtil::LogError("Jump points null!=>" + Actor()->Name());
    ActionBase::Enter();
    ChangeState(action.delay > 0 ? State::Delay : action.AfterDelay());
    DebugUtil::Log("Jump Enter.=>" + Actor()->Name());
}

void Jump::OnFrame() {
    // Entry answers null for an index past the end, whereas CurJumpAction does not check it, so
    // this test has to come before the calls below.
    JumpAction* action = Entry(CurIndex());
    if (CurStatus() == Status::Deactivate || !action || !Actor())
        return;
    switch (action->state) {
    case State::Delay:
        // The order's own field is counted down, so entering it again midway does not start the
        // delay anew.
        action->delay -= GetWorld().clock.delta;
        if (action->delay <= 0)
            ChangeState(action->AfterDelay());
        return;
    case State::Origin: return WaitFor(action->originWaitTime, State::Jump);
    case State::End: return WaitFor(action->endWaitTime, State::Complete);
    default: return;
    }
}

void Jump::WaitFor(float seconds, State next) {
    float& timer = CurJumpAction().timer;
    timer += GetWorld().clock.delta;
    if (timer < seconds)
        return;
    // Origin and End share this timer, so it must be zero for the next wait. What ran over is
    // dropped: with frames of 0.2 s a wait of 0.5 s ends at 0.6 s.
    timer = 0;
    ChangeState(next);
}

void Jump::ChangeState(State state) {
    JumpAction& action = CurJumpAction();
    if (std::exchange(action.state, state) == state || !Actor())
        return;
    if (state == State::Origin)
        Actor()->ChangeAnim(action.originAnimId);
    else if (state == State::Jump)
        TakeOff();
    else if (state == State::End && Actor()->IsAlive()) // the dead would stand up again
        Actor()->ChangeAnim(action.endAnimId);
    else if (state == State::Complete)
        Complete();
}

void Jump::TakeOff() {
    JumpAction& action = CurJumpAction();
    if (!action.middlePoint || !action.endPoint)
        return;
    action.timer = 0;
    // Set at the take-off and not in Enter, so the arc begins where the actor is after the delay
    // and the wait.
    action.startPoint = &Object();
    Actor()->ChangeAnim(action.jumpAnimId);
    CurvesController::Instance()->DoCurve(
        Object(), action.startPoint->place.Position(), action.middlePoint->place.Position(),
        action.endPoint->place.Position(), action.jumpTime, WhileAlive([this] { Land(); }));
}

void Jump::Land() {
    const JumpAction& action = CurJumpAction();
    ChangeState(action.endWaitTime > 0 && !action.endAnimId.empty() ? State::End : State::Complete);
}

void Jump::Complete() {
    ThrowCompleteEvents(CurJumpAction());
    // The events have been thrown by now. Only this action is taken off the actor, so one that was
    // set meanwhile stays.
    if (Actor()->CurAction().Get() == this)
        Actor()->SetCurAction(nullptr);
    DebugUtil::Log("Jump Complete.=>" + Actor()->Name());
}
