#include "gameplay/missions/actions/Flee.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/StepAside.h"
#include "gameplay/missions/paths/PathController.h"

FIELDS_AFTER(Movement::MoveAction, Flee::FleeAction, lookAtPanicSource, findPathMode, duckAnimId)
FIELDS(Flee, fleeActions)

Flee::FleeAction* Flee::Entry(std::size_t index) {
    return index < fleeActions.size() ? &fleeActions[index] : nullptr;
}

void Flee::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    FleeAction& action = *Entry(CurIndex());
    if (action.waypoints.empty())
        DebugUtil::LogWarning("Flee Waypoints null!=>" + Actor()->Name());
    action.state = State::None; // also when it cannot begin: the old way is forgotten
    action.nextNodeIndex = action.UsesGrid() ? 0 : NearestPoint(action);
    if (action.UsesGrid() && !FindWay(action))
        return;
    action.mode = Mode::Once;
    Movement::Enter();
    DebugUtil::Log("Flee Enter.=>" + Actor()->Name());
}

int Flee::NearestPoint(const FleeAction& action) const {
    const auto distance = [here = Actor()->CurTransform().Position()](const Waypoint& waypoint) {
        return waypoint.point ? glm::distance(waypoint.point->place.Position(), here) : HUGE_VALF;
    };
    return static_cast<int>(std::ranges::min_element(action.waypoints, {}, distance) -
                            action.waypoints.begin());
}

bool Flee::FindWay(FleeAction& action) {
    const auto refuse = [this](const std::string& why) {
        DebugUtil::LogError(why + Actor()->Name());
        return false;
    };
    if (action.waypoints.empty())
        return false;
    PathController* grid = PathController::Instance.Get();
    if (!grid || !grid->HasGrid())
        return refuse("Flee Grid null!=>");
    targetPoint_ = GameUtil::GetRandom(0, static_cast<int>(action.waypoints.size()));
    const Ref<SceneObject>& target = action.At(targetPoint_)->point;
    if (!grid->CheckAbleThrough(GetPlace().Position()))
        return refuse("起始点为不可通过区域！=>");
    if (!target || !grid->CheckAbleThrough(target->place.Position()))
        return refuse("目标点为不可通过区域！=>");
    path_ = grid->GetPath(Actor()->CurTransform().Position(), target->place.Position());
    if (!path_.empty())
        return true;
    Actor()->ChangeAnim(Actor()->DefaultAnim(StateID::Idle));
    return refuse("Flee A* Path null!=>");
}

void Flee::LogicOrigin(MoveAction& action) {
    Movement::LogicOrigin(action);
    auto* npc = dynamic_cast<NpcController*>(Actor());
    if (Own(action).lookAtPanicSource && npc && npc->curEffectPanicSource != glm::vec3(0))
        npc->LookAtTarget(true, npc->curEffectPanicSource);
}

/// Who runs with a target stays in the line to him all the way. Who ducks is left behind at once.
bool Flee::RunsWithTarget() const {
    constexpr float aside = 1.8f, chest = 1.3f, tall = 2, sameWay = 0.5f; // metres; a cosine
    const MissionCtrl* mission = MissionCtrl::Current();
    const Place* view = mission ? mission->EyePlace() : nullptr;
    if (!view)
        return false;
    const glm::vec3 eye = view->Position(), here = GetPlace().Position(), ahead = GetPlace().Forward();
    return std::ranges::any_of(mission->AllNpcList, [&](const Ref<NpcController>& npc) {
        if (!npc || !npc->IsAlive() || npc->CurMoveSpeed() <= 0 || !mission->CheckKillTarget(*npc) ||
            glm::dot(npc->GetPlace().Forward(), ahead) < sameWay)
            return false;
        const glm::vec3 line = npc->GetPlace().Position() + glm::vec3(0, chest, 0) - eye;
        const float share = glm::length(GameObjectUtil::IgnoreY(here - eye)) /
                            std::max(glm::length(GameObjectUtil::IgnoreY(line)), 1e-3f);
        const glm::vec3 off = eye + share * line - here;
        return glm::length(GameObjectUtil::IgnoreY(off)) < aside && off.y > 0 && off.y < tall;
    });
}

float Flee::DucksAhead() const {
    constexpr float near = 0.7f; // metres
    const NpcController* other = SomebodyWithin(*this, near, GetPlace().Forward());
    const Ref<ActionBase> action = other ? other->CurAction() : nullptr;
    const auto* flight = dynamic_cast<const Flee*>(action.Get());
    return flight ? flight->ducks_ : 0;
}

/// Whoever comes upon somebody who ducks does so behind him, and rises with him: they would be one.
bool Flee::MakesWay(const FleeAction& action) {
    constexpr float aMoment = 1; // seconds
    if (action.duckAnimId.empty())
        return false;
    ducks_ = RunsWithTarget() ? aMoment : std::max(ducks_, DucksAhead()) - GetWorld().clock.delta;
    return ducks_ > 0;
}

void Flee::LogicMove(MoveAction& action) {
    const bool hasDucked = ducks_ > 0;
    if (MakesWay(Own(action)))
        return Actor()->ChangeAnim(Own(action).duckAnimId);
    if (hasDucked)
        Actor()->ChangeAnim(GetMoveAnim(action));
    if (!Own(action).UsesGrid())
        return Movement::LogicMove(action);
    const auto next = static_cast<std::size_t>(action.nextNodeIndex);
    if (!Actor()->ReachTarget(true, path_[next])) {
        TurnAlong(path_[next] - Actor()->CurTransform().Position());
        Actor()->CurTransform().Move({0, 0, StepLength(action)});
        return Actor()->ChangeAnim(GetMoveAnim(action));
    }
    action.curNodeIndex = action.nextNodeIndex;
    if (next + 1 < path_.size())
        ++action.nextNodeIndex;
    else if (!CheckNodeWait(action, targetPoint_))
        ChangeState(action, State::Complete);
}

Movement::Waypoint* Flee::Goal(MoveAction& action) const {
    return Own(action).UsesGrid() ? action.At(targetPoint_) : action.Next();
}

std::string Flee::GetMoveAnim(MoveAction& action) const {
    const Waypoint* goal = Goal(action);
    return goal && !goal->moveAnimId.empty() ? goal->moveAnimId : Actor()->DefaultAnim(StateID::Run);
}

float Flee::GetMoveSpeedMultiple(MoveAction& action) const {
    const Waypoint* goal = Goal(action);
    return goal && goal->speedMul > 0 ? goal->speedMul : 1;
}

void Flee::DoComplete(MoveAction& action) {
    Movement::DoComplete(action);
    if (Own(action).UsesGrid()) {
        action.nextNodeIndex = 0;
        if (Waypoint* target = action.At(std::exchange(targetPoint_, -1)))
            target->waited = false;
        path_.clear();
    }
    DebugUtil::Log("Flee Complete.=>" + Actor()->Name());
}
