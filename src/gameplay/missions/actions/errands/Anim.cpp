/*
 * Plays the animations of the current order after its delay and throws its events at the end.
 * Enter starts the order, OnFrame counts the delay and then steps the playback until that reports
 * its end, and ChangeState records each step.
 */
#include "gameplay/missions/actions/errands/Anim.h"

#include "core/DebugUtil.h"
#include "engine/world/World.h"

FIELDS_AFTER(ActionEntry, Anim::AnimAction, animElement)
FIELDS(Anim, animActions)

Anim::AnimAction* Anim::Entry(std::size_t index) {
    return index < animActions.size() ? &animActions[index] : nullptr;
}

void Anim::Enter() {
    AnimAction& action = *Entry(CurIndex());
    const bool lacksAnimations = action.animElement.time > 0 && action.animElement.animParams.empty();
    if (!Actor() || !Actor()->IsAlive() || lacksAnimations)
        return;
    ActionBase::Enter();
    // Once the order plays, its delay has been counted down to zero or less. Entering it again
    // therefore asks for Anim, the state it is in, and nothing changes.
    ChangeState(action, action.delay > 0 ? State::Delay : State::Anim);
    DebugUtil::Log("Anim Enter.=>" + Actor()->Name());
}

void Anim::OnFrame() {
    AnimAction* action = Entry(CurIndex());
    if (CurStatus() == Status::Deactivate || !action || !Actor())
        return;
    const float seconds = GetWorld().clock.delta;
    if (action->state == State::Delay) {
        action->delay -= seconds;
        if (action->delay <= 0)
            ChangeState(*action, State::Anim);
    } else if (action->state == State::Anim &&
               !action->playback.Step(action->animElement, *Actor(), seconds)) {
        ChangeState(*action, State::Complete);
    }
}

void Anim::ChangeState(AnimAction& action, State state) const {
    // A dead actor drops the order to None, so it throws no completion events and OnFrame passes
    // it over.
    if (!Actor()->IsAlive()) {
        action.state = State::None;
    } else if (std::exchange(action.state, state) != state && state == State::Complete) {
        ThrowCompleteEvents(action);
        DebugUtil::Log("Anim Complete.=>" + Actor()->Name());
    }
}
