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
    if (!action.prop)
        DebugUtil::LogWarning("Climb Prop null!=>" + Actor()->Name());
    action.keepHorizontal = action.reverseMove = false;
    action.isClimb = true;
    HoldOn(true);
    Movement::Enter();
    DebugUtil::Log("Climb Enter.=>" + Actor()->Name());
}

void Climb::DoComplete(MoveAction& action) {
    Movement::DoComplete(action);
    HoldOn(false);
    DebugUtil::Log("Climb Complete.=>" + Actor()->Name());
}

void Climb::HoldOn(bool holds) {
    if (const Ref<SceneTrapPropController> ladder = CurClimbAction()->prop;
        ladder && Object().Get<NpcController>())
        ladder->HandleRelationTrap(holds, Object());
}
