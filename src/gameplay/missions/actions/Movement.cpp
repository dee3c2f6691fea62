/*
 * Leads an actor through waypoints as a state machine: Enter() picks the first state, and
 * OnFrame() hands the current one to its Logic method, which moves on through ChangeState(). In
 * Move the actor steps towards Next() until Arrive() sets the indices and CheckNodeWait() throws
 * the events of the point; that may switch to Node until the animation there is over. Progress
 * along the route is kept in the MoveAction, so entering it again resumes at nextNodeIndex unless
 * Rewind() has reset it.
 */
#include "gameplay/missions/actions/Movement.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"

FIELDS(Movement::Waypoint, point, moveAnimId, speedMul, onArrive, thing, isFaced)
FIELDS_AFTER(ActionEntry, Movement::MoveAction, originWaitTime, originAnimId, waypoints, mode, keepHorizontal,
             reverseMove, countsEntries, heldUpEvents)

AnimElement* Movement::Waypoint::Wait() {
    for (ActionElement& element : onArrive.Actions)
        if (element.Type == ActionElement::ActionType::PlayAnim && element.animElement.CanPlay())
            return &element.animElement;
    return nullptr;
}

// Null for an index outside the list. waitingIndex starts at -1, and LogicNode() relies on getting
// null for it.
Movement::Waypoint* Movement::MoveAction::At(int index) {
    return index >= 0 && index < static_cast<int>(waypoints.size())
               ? &waypoints[static_cast<std::size_t>(index)]
               : nullptr;
}

void Movement::Rewind(ActionEntry& entry) {
    auto& action = static_cast<MoveAction&>(entry);
    action.curNodeIndex = -1, action.nextNodeIndex = 0;
    action.moveForward = true;
    for (Waypoint& waypoint : action.waypoints)
        waypoint.waited = false;
}

void Movement::Enter() {
    MoveAction& action = *CurMoveAction();
    // Must run before entered_ and state are overwritten below, since IsOnTheWay() compares both.
    // Entering again in the middle of a leg adds one stay that CheckNodeWait() will leave out.
    if (action.countsEntries && IsOnTheWay(action))
        ++action.staysToSkip;
    entered_ = CurIndex();
    // Cleared so that ChangeState() sees a change even if the route was in Move already, and
    // starts the animation again.
    action.state = State::None;
    ActionBase::Enter();
    if (action.delay > 0)
        ChangeState(action, State::Delay);
    else
        ChangeState(action, action.originWaitTime > 0 ? State::Origin : AfterWait(action));
}

bool Movement::IsOnTheWay(const MoveAction& action) const {
    return CurStatus() == Status::Activate && entered_ == CurIndex() && action.state == State::Move;
}

void Movement::ChangeState(MoveAction& action, State state) {
    // Setting the same state twice does nothing, so DoComplete() runs once per change. The new
    // state is stored even when there is no actor.
    if (std::exchange(action.state, state) == state || !Actor())
        return;
    if (state == State::Origin)
        Actor()->ChangeAnim(action.originAnimId);
    else if (state == State::Move)
        Actor()->ChangeAnim(GetMoveAnim(action));
    else if (state == State::Complete)
        DoComplete(action);
}

std::string Movement::GetMoveAnim(MoveAction& action) const {
    const Waypoint* next = action.Next();
    return next && !next->moveAnimId.empty() ? next->moveAnimId : Actor()->DefaultAnim(StateID::Walk);
}

float Movement::GetMoveSpeedMultiple(MoveAction& action) const {
    const Waypoint* next = action.Next();
    return next && next->speedMul > 0 ? next->speedMul : 1;
}

float Movement::StepLength(MoveAction& action) {
    constexpr float slower = 0.5f;
    // Set anew on each step because WhomToLetAhead() of others reads it, which keeps two actors
    // from both giving way. Whoever lets somebody ahead makes half the distance: 0.06 m in a frame
    // become 0.03 m.
    letsAhead_ = action.isClimb ? nullptr : WhomToLetAhead(action.reverseMove ? -1.f : 1.f);
    return Actor()->CurMoveSpeed() * GetMoveSpeedMultiple(action) * (letsAhead_ ? slower : 1) *
           GetWorld().clock.delta;
}

void Movement::JumpBackTo(glm::vec3 start) const {
    Actor()->CurTransform().SetPosition(start);
    if (auto* vehicle = dynamic_cast<VehicleController*>(Actor()))
        vehicle->ChangeModelRandom();
}

void Movement::TurnAlong(glm::vec3 way) const {
    Place& place = Actor()->CurTransform();
    if (const auto goal = Transform::Looking(GameObjectUtil::IgnoreY(way)))
        place.SetRotation(
            Between(place.Rotation(), *goal, Actor()->CurRotateSpeed() * GetWorld().clock.delta));
}

void Movement::OnFrame() {
    MoveAction* action = CurMoveAction();
    if (CurStatus() == Status::Deactivate || !action || !Actor())
        return;
    switch (action->state) {
    case State::Delay: return LogicDelay(*action);
    case State::Origin: return LogicOrigin(*action);
    case State::Move: return LogicMove(*action);
    case State::Node: return LogicNode(*action);
    case State::None:
    case State::Complete: return;
    }
}

void Movement::LogicDelay(MoveAction& action) {
    // Counts down the very field that Enter() tests; Rewind() does not restore it.
    action.delay -= GetWorld().clock.delta;
    if (action.delay <= 0)
        ChangeState(action, action.originWaitTime > 0 ? State::Origin : AfterWait(action));
}

void Movement::LogicOrigin(MoveAction& action) {
    action.timerWait += GetWorld().clock.delta;
    if (action.timerWait < action.originWaitTime)
        return;
    action.timerWait = 0;
    ChangeState(action, AfterWait(action));
}

void Movement::LogicMove(MoveAction& action) {
    const Waypoint* next = action.Next();
    if (!next || !next->point)
        return;
    if ((next->thing && next->thing->isActive) || StandsBehindOthers(action))
        return StandBefore(action);
    const glm::vec3 point = next->point->place.Position();
    if (next->isFaced)
        return IsFacing(point) ? Arrive(action) : TurnAlong(point - Actor()->CurTransform().Position());
    // The old value of stands is needed too: when the way is free again, before is true and stands
    // false, and the animation of the leg replaces the idle one just once. StandBefore() sets the
    // same flag, so this also ends a stop before a thing or behind others.
    if (const bool before = std::exchange(action.stands, IsBeforeTrain(point)); action.stands)
        return Actor()->ChangeAnim(Actor()->DefaultAnim(StateID::Idle));
    else if (before)
        Actor()->ChangeAnim(GetMoveAnim(action));
    if (Actor()->ReachTarget(!action.isClimb, point))
        Arrive(action);
    else
        StepToPoint(action, point);
}

void Movement::Arrive(MoveAction& action) {
    const int reached = action.curNodeIndex = action.nextNodeIndex;
    const bool isLast = action.IsLast(reached);
    if (isLast && action.mode == Mode::Once) {
        if (!CheckNodeWait(action, reached))
            ChangeState(action, State::Complete);
        return;
    }
    // With three points the turn at index 2 makes 1 the next, and the turn at index 0 makes 1 the
    // next again, so the order is 0, 1, 2, 1, 0, 1.
    if (action.mode == Mode::PingPong) {
        if (action.moveForward ? isLast : reached == 0)
            action.moveForward = !action.moveForward;
        action.nextNodeIndex = reached + (action.moveForward ? 1 : -1);
    } else {
        action.nextNodeIndex = isLast ? 0 : reached + 1;
        // nextNodeIndex is 0 here as well, so after the jump the first point is still to be
        // visited, with its events.
        if (isLast && action.mode == Mode::Reset && action.waypoints.front().point)
            JumpBackTo(action.waypoints.front().point->place.Position());
    }
    if (Waypoint* next = action.Next())
        next->waited = false;
    // The next index has to be set by now: the animation is taken from Next(), both here and in
    // ChangeState() when a stay ends.
    if (!CheckNodeWait(action, reached))
        Actor()->ChangeAnim(GetMoveAnim(action));
}

bool Movement::IsFacing(glm::vec3 point) const {
    constexpr float nearly = 0.999f; // the cosine of 2.5 degrees
    const Place& place = Actor()->CurTransform();
    const auto level = [](glm::vec3 way) { return Normal(GameObjectUtil::IgnoreY(way)); };
    return glm::dot(level(place.Forward()), level(point - place.Position())) > nearly;
}

void Movement::StepToPoint(MoveAction& action, glm::vec3 point) {
    Place& place = Actor()->CurTransform();
    glm::vec3 way = point - place.Position();
    if (const glm::vec3 across = GameObjectUtil::IgnoreY(way); action.isClimb && glm::length(across) > 0.01f)
        way = across; // he gets hold of the ladder first
    const float sign = action.reverseMove ? -1.f : 1.f;
    if (!action.isClimb)
        TurnAlong(way * sign);
    const float length = std::min(StepLength(action), glm::length(way)); // or a slow frame jumps over it
    // The first way goes along the actor's own forward axis, so the turn made above bends the
    // path, and backwards means a negative z. The second goes straight to the point, wherever the
    // actor looks.
    if (action.keepHorizontal)
        place.Move({0, 0, sign * length});
    else
        place.Move(Normal(way) * length, Space::World);
}

bool Movement::CheckNodeWait(MoveAction& action, int index) {
    Waypoint* reached = action.At(index);
    if (!reached || reached->waited || reached->onArrive.Actions.empty())
        return false;
    // Events go out before the stay is decided, so they are thrown even when the stay is then left
    // out.
    reached->onArrive.PerformAction(Object());
    const AnimElement* wait = reached->Wait();
    if (!wait)
        return false;
    // Two entries on the way give a count of 2, and the next two stays are passed by.
    if (action.staysToSkip > 0) {
        --action.staysToSkip;
        return false;
    }
    action.waitingIndex = index;
    action.animation = AnimPlayback::Begin(*wait);
    ChangeState(action, State::Node);
    return true;
}

void Movement::LogicNode(MoveAction& action) {
    Waypoint* waiting = action.At(action.waitingIndex);
    AnimElement* wait = waiting ? waiting->Wait() : nullptr;
    // If the animation cannot play any longer, Wait() gives null and the stay ends at once.
    if (wait && action.animation.Step(*wait, *Actor(), GetWorld().clock.delta))
        return;
    if (waiting)
        waiting->waited = true;
    const bool isEnd = action.mode == Mode::Once && action.IsLast(action.waitingIndex);
    ChangeState(action, isEnd ? State::Complete : State::Move);
}
