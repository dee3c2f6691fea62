// How people on their way mind others, trains, and what has given way.
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/Movement.h"
#include "gameplay/missions/actions/StepAside.h"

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
