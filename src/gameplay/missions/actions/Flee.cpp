#include "gameplay/missions/actions/Flee.h"

#include "core/DebugUtil.h"

FIELDS(Flee, fleeActions)

Flee::FleeAction* Flee::Entry(std::size_t index) {
    return index < fleeActions.size() ? &fleeActions[index] : nullptr;
}

void Flee::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    MoveAction& action = *CurMoveAction();
    if (action.waypoints.empty())
        DebugUtil::LogWarning("Flee Waypoints null!=>" + Actor()->Name());
    const auto distance = [here = Actor()->CurTransform().Position()](const Waypoint& waypoint) {
        return waypoint.point ? glm::distance(waypoint.point->place.Position(), here) : HUGE_VALF;
    };
    action.nextNodeIndex =
        static_cast<int>(std::ranges::min_element(action.waypoints, {}, distance) - action.waypoints.begin());
    action.mode = Mode::Once;
    Movement::Enter();
    DebugUtil::Log("Flee Enter.=>" + Actor()->Name());
}

std::string Flee::GetMoveAnim(MoveAction& action) const {
    const Waypoint* next = action.Next();
    return next && !next->moveAnimId.empty() ? next->moveAnimId : Actor()->DefaultAnim(StateID::Run);
}

void Flee::DoComplete(MoveAction& action) {
    Movement::DoComplete(action);
    DebugUtil::Log("Flee Complete.=>" + Actor()->Name());
}
