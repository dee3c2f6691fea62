#include "gameplay/missions/actions/Movement.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/StepAside.h"

FIELDS(Movement::Waypoint, point, moveAnimId, speedMul, onArrive, thing, isFaced)
FIELDS_AFTER(ActionEntry, Movement::MoveAction, originWaitTime, originAnimId, waypoints, mode, keepHorizontal,
             reverseMove, countsEntries, heldUpEvents)

AnimElement* Movement::Waypoint::Wait() {
    for (ActionElement& element : onArrive.Actions)
        if (element.Type == ActionElement::ActionType::PlayAnim && element.animElement.CanPlay())
            return &element.animElement;
    return nullptr;
}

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
    if (action.countsEntries && IsOnTheWay(action))
        ++action.staysToSkip;
    entered_ = CurIndex();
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
    letsAhead_ = action.isClimb ? nullptr : WhomToLetAhead(action.reverseMove ? -1.f : 1.f);
    return Actor()->CurMoveSpeed() * GetMoveSpeedMultiple(action) * (letsAhead_ ? slower : 1) *
           GetWorld().clock.delta;
}

/// Two who take the same way at the same time would be one. Whoever is ahead goes first, or else who was
/// there first, and nobody lets somebody ahead who does so with him.
const NpcController* Movement::WhomToLetAhead(float sign) const {
    constexpr float near = 0.7f, beside = 0.35f, level = 0.05f, sameWay = 0.7f; // metres; a cosine
    const MissionCtrl* mission = MissionCtrl::Current();
    const auto* own = dynamic_cast<const NpcController*>(Actor());
    if (!mission || !own)
        return nullptr;
    const glm::vec3 here = GetPlace().Position(), forward = GetPlace().Forward();
    bool isBeforeMe = true;
    const auto goesFirst = [&](const Ref<NpcController>& npc) {
        isBeforeMe = isBeforeMe && npc.Get() != own;
        const glm::vec3 way = npc ? npc->GetPlace().Position() - here : glm::vec3(0);
        if (!npc || npc.Get() == own || glm::length(way) > near || !npc->IsAlive() ||
            npc->CurMoveSpeed() <= 0 || glm::dot(npc->GetPlace().Forward(), forward) < sameWay)
            return false;
        const Ref<ActionBase> action = npc->CurAction();
        const auto* movement = dynamic_cast<const Movement*>(action.Get());
        const float along = sign * glm::dot(way, forward);
        return along > (isBeforeMe ? -level : level) && glm::length(way - sign * along * forward) < beside &&
               !(movement && movement->letsAhead_ == own);
    };
    const auto first = std::ranges::find_if(mission->AllNpcList, goesFirst);
    return first == mission->AllNpcList.end() ? nullptr : first->Get();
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
    if (const bool before = std::exchange(action.stands, IsBeforeTrain(point)); action.stands)
        return Actor()->ChangeAnim(Actor()->DefaultAnim(StateID::Idle));
    else if (before)
        Actor()->ChangeAnim(GetMoveAnim(action));
    if (Actor()->ReachTarget(!action.isClimb, point))
        Arrive(action);
    else
        StepToPoint(action, point);
}

/// Who is on the rails already hurries on, and the careless look up only when its side is before them.
bool Movement::IsBeforeTrain(glm::vec3 goal) const {
    constexpr float step = 0.8f, seconds = 3; // metres; that he needs to cross
    const MissionCtrl* mission = MissionCtrl::Current();
    const auto* npc = dynamic_cast<const NpcController*>(Actor());
    if (!npc || !mission)
        return false;
    const glm::vec3 here = npc->GetPlace().Position(),
                    ahead = here + step * Normal(GameObjectUtil::IgnoreY(goal - here));
    return std::ranges::any_of(mission->AllVehicleList, [&](const Ref<VehicleController>& train) {
        const float soon = npc->hitByVehicle ? 0 : seconds;
        return train && train->category == VehicleCategory::Train && train != npc->CurVehicle() &&
               train->Passes(ahead, soon) && !train->Passes(here, soon);
    });
}

bool Movement::StandsBehindOthers(MoveAction& action) const {
    constexpr float apart = 0.7f, near = 1.5f; // metres
    const glm::vec3 here = GetPlace().Position();
    const Waypoint* last = action.Next(); // that he can reach
    for (int i = action.nextNodeIndex + 1; last && last->point; last = action.At(i++)) {
        const glm::vec3 ahead = last->point->place.Position() - here;
        if (glm::length(ahead) > near)
            return false;
        if (const Waypoint* barred = action.At(i); barred && barred->thing && barred->thing->isActive)
            return SomebodyWithin(*this, apart, ahead) != nullptr;
    }
    return false;
}

void Movement::StandBefore(MoveAction& action) const {
    constexpr float patience = 12; // seconds
    action.stands = true;
    Actor()->ChangeAnim(Actor()->DefaultAnim(StateID::Idle));
    StepAside(*this);
    const float before = std::exchange(action.heldUp, action.heldUp + GetWorld().clock.delta);
    if (before < patience && action.heldUp >= patience)
        for (const EventsManager::Event& event : action.heldUpEvents)
            EventsManager::Instance()->ThrowEvent(event);
}

void Movement::Arrive(MoveAction& action) {
    const int reached = action.curNodeIndex = action.nextNodeIndex;
    const bool isLast = action.IsLast(reached);
    if (isLast && action.mode == Mode::Once) {
        if (!CheckNodeWait(action, reached))
            ChangeState(action, State::Complete);
        return;
    }
    if (action.mode == Mode::PingPong) {
        if (action.moveForward ? isLast : reached == 0)
            action.moveForward = !action.moveForward;
        action.nextNodeIndex = reached + (action.moveForward ? 1 : -1);
    } else {
        action.nextNodeIndex = isLast ? 0 : reached + 1;
        if (isLast && action.mode == Mode::Reset && action.waypoints.front().point)
            JumpBackTo(action.waypoints.front().point->place.Position());
    }
    if (Waypoint* next = action.Next())
        next->waited = false;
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
    if (action.keepHorizontal)
        place.Move({0, 0, sign * length});
    else
        place.Move(Normal(way) * length, Space::World);
}

bool Movement::CheckNodeWait(MoveAction& action, int index) {
    Waypoint* reached = action.At(index);
    if (!reached || reached->waited || reached->onArrive.Actions.empty())
        return false;
    reached->onArrive.PerformAction(Object());
    const AnimElement* wait = reached->Wait();
    if (!wait)
        return false;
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
    if (wait && action.animation.Step(*wait, *Actor(), GetWorld().clock.delta))
        return;
    if (waiting)
        waiting->waited = true;
    const bool isEnd = action.mode == Mode::Once && action.IsLast(action.waitingIndex);
    ChangeState(action, isEnd ? State::Complete : State::Move);
}
