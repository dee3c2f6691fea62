/*
 * Supplies a list of routes to the walking logic of Movement and checks on entry that the route
 * has points.
 */
#include "gameplay/missions/actions/Move.h"

#include "core/DebugUtil.h"

FIELDS(Move, moveActions)

Movement::MoveAction* Move::Entry(std::size_t index) {
    return index < moveActions.size() ? &moveActions[index] : nullptr;
}

void Move::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    // Has to come before Movement::Enter(), where a route without points leads to State::Complete.
    if (CurMoveAction()->waypoints.empty())
        return DebugUtil::LogError("Move Waypoints null!=>" + Actor()->Name());
    Movement::Enter();
    DebugUtil::Log("Move Enter.=>" + Actor()->Name());
}

void Move::DoComplete(MoveAction& action) {
    Movement::DoComplete(action);
    DebugUtil::Log("Move Complete.=>" + Actor()->Name());
}
