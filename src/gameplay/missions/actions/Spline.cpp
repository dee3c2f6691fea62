/*
 * Moves an actor along a smooth curve through the waypoints. Enter() builds the curve from where
 * the points are at that moment; then LogicMove() advances targetPosition along it in each frame
 * and lets the actor step after it. Two indices run side by side: currentPoint counts the small
 * steps of the curve and is moved by EndCheck(), while nextNodeIndex counts waypoints and is moved
 * by way of VisitPoints(). Both measure from targetPosition, not from the actor.
 */
#include "gameplay/missions/actions/Spline.h"

#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/vehicles/VehicleController.h"

FIELDS(Spline, splineActions)

Spline::SplineAction* Spline::Entry(std::size_t index) {
    return index < splineActions.size() ? &splineActions[index] : nullptr;
}

void Spline::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    Movement::Enter();
    GeneratePoints(*Entry(CurIndex()));
}

void Spline::GeneratePoints(SplineAction& spline) const {
    std::vector<glm::vec3> points;
    for (const Waypoint& waypoint : spline.waypoints)
        if (waypoint.point)
            points.push_back(waypoint.point->place.Position());
    const auto* vehicle = dynamic_cast<VehicleController*>(Actor());
    // Used only for how finely the curve is divided. A vehicle that still stands counts with its
    // moveSpeed, anybody else who stands with 0.
    const float speed = Actor()->CurMoveSpeed() > 0 ? Actor()->CurMoveSpeed()
                        : vehicle                   ? vehicle->moveSpeed
                                                    : 0;
    spline.splinePoints = GameUtil::GenerateSplinePoints(
        std::move(points), GameUtil::LinearTranfer(speed, 1, 15, 0.05f, 0.1f), false);
    spline.effectWaypoints.clear();
    spline.moveForward = true;
    spline.currentPoint = 0;
    spline.startPosition = spline.targetPosition = Actor()->CurTransform().Position();
    spline.lookDirection = Actor()->CurTransform().Forward();
}

void Spline::LogicMove(MoveAction& action) {
    auto& spline = static_cast<SplineAction&>(action); // Entry() has no others
    if (spline.splinePoints.empty())
        return;
    const float seconds = GetWorld().clock.delta;
    const float speed = Actor()->CurMoveSpeed() * GetMoveSpeedMultiple(spline);
    const glm::vec3 way =
        Normal(spline.splinePoints[static_cast<std::size_t>(spline.currentPoint)] - spline.targetPosition) *
        speed;
    spline.targetPosition += way * seconds;
    // On a way that is zero or straight up there is nothing level to look along, so the last
    // direction stays.
    if (way.x != 0 || way.z != 0)
        spline.lookDirection = GameObjectUtil::IgnoreY(spline.reverseMove ? -way : way);
    TurnAlong(spline.lookDirection);
    VisitPoints(spline, 0.1f * speed);
    // VisitPoints() may have switched to Node or Complete, and then the curve must not advance or
    // jump back in this frame.
    if (spline.state == State::Move)
        EndCheck(spline);
    Place& place = Actor()->CurTransform();
    place.Move(Normal(spline.targetPosition - place.Position()) * StepLength(spline), Space::World);
}

/// A point counts again only after another one: the reach changes with the speed, and points may lie
/// together.
void Spline::VisitPoints(SplineAction& spline, float reach) {
    const auto isFar = [&](int index) {
        const Ref<SceneObject>& point = spline.At(index)->point;
        return !point || glm::distance(point->place.Position(), spline.targetPosition) >= reach;
    };
    for (int i = 0; spline.At(i); ++i) {
        if (isFar(i) || std::ranges::count(spline.effectWaypoints, i))
            continue;
        // With points 2 and 3 both in reach, 2 stays listed when 3 is added, so neither counts
        // again in the next frame. Both go once another point is reached and they are out of
        // reach.
        std::erase_if(spline.effectWaypoints, isFar);
        spline.effectWaypoints.push_back(i);
        Arrive(spline, i);
    }
}

void Spline::Arrive(SplineAction& spline, int index) {
    UpdateNodeIndex(spline, index);
    if (CheckNodeWait(spline, index))
        return;
    if (spline.mode == Mode::Once && spline.IsLast(index))
        ChangeState(spline, State::Complete);
    else
        Actor()->ChangeAnim(GetMoveAnim(spline));
}

void Spline::UpdateNodeIndex(SplineAction& spline, int reached) {
    spline.curNodeIndex = reached;
    const bool isLast = spline.IsLast(reached);
    // EndCheck() flips moveForward on its own, so the ends are tested here: of three points, 2 on
    // the way forward leads to 1, and 0 on the way back leads to 1.
    if (spline.mode == Mode::PingPong)
        spline.nextNodeIndex = (spline.moveForward ? !isLast : reached == 0) ? reached + 1 : reached - 1;
    else if (!isLast)
        spline.nextNodeIndex = reached + 1;
    else if (spline.mode != Mode::Once)
        spline.nextNodeIndex = 0;
    if (Waypoint* next = spline.Next())
        next->waited = false;
}

void Spline::EndCheck(SplineAction& spline) const {
    const float reach = 0.1f * Actor()->CurMoveSpeed() * GetMoveSpeedMultiple(spline);
    const int count = static_cast<int>(spline.splinePoints.size());
    if (glm::distance(spline.splinePoints[static_cast<std::size_t>(spline.currentPoint)],
                      spline.targetPosition) >= reach)
        return;
    const int next = spline.currentPoint + (spline.moveForward ? 1 : -1);
    if (next >= 0 && next < count) {
        spline.currentPoint = next;
    } else if (spline.mode == Mode::PingPong) {
        spline.moveForward = !spline.moveForward;
        // Aims at the end of the curve once more: with 50 steps, 50 becomes 49, and the next check
        // goes on to 48.
        spline.currentPoint = next < 0 ? 0 : count - 1;
    } else if (spline.mode != Mode::Once) {
        spline.currentPoint = 0;
        // The target has to jump together with the actor, or he would walk back towards the old
        // end.
        spline.targetPosition = spline.startPosition;
        JumpBackTo(spline.startPosition);
    }
}

void Spline::DoComplete(MoveAction& action) {
    Actor()->ChangeAnim(Actor()->DefaultAnim(StateID::Idle));
    Movement::DoComplete(action);
}
