/*
 * Runs a movement as a climb and ties the climber to a ladder for as long as it lasts. Enter sets
 * the flags and takes hold before Movement starts; DoComplete lets go after Movement has finished.
 */
#include "gameplay/missions/actions/curves/Climb.h"

#include "core/DebugUtil.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"

FIELDS(Climb, climbActions)
FIELDS_AFTER(Movement::MoveAction, Climb::ClimbAction, prop)

Climb::ClimbAction* Climb::Entry(std::size_t index) {
    return index < climbActions.size() ? &climbActions[index] : nullptr;
}

void Climb::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    ClimbAction& action = *CurClimbAction();
    if (action.waypoints.empty())
        return DebugUtil::LogError("Climb Waypoints null!=>" + Actor()->Name());
    // Only a warning: without a ladder he still climbs along the waypoints.
    if (!action.prop)
        DebugUtil::LogWarning("Climb Prop null!=>" + Actor()->Name());
    // Overrides whatever was authored for these flags, and does so before Movement::Enter starts
    // the move.
    action.keepHorizontal = action.reverseMove = false;
    action.isClimb = true;
    if (const Ref<SceneTrapPropController> ladder = Ladder())
        ladder->HandleRelationTrap(true, Object());
    Movement::Enter();
    DebugUtil::Log("Climb Enter.=>" + Actor()->Name());
}

void Climb::DoComplete(MoveAction& action) {
    Movement::DoComplete(action);
    if (const Ref<SceneTrapPropController> ladder = Ladder())
        ladder->LetGo(Object());
    DebugUtil::Log("Climb Complete.=>" + Actor()->Name());
}

Ref<SceneTrapPropController> Climb::Ladder() {
    // Null for an object without an NpcController, so both callers skip the ladder.
    return Object().Get<NpcController>() ? CurClimbAction()->prop : nullptr;
}
