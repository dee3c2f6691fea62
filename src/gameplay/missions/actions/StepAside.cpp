/*
 * Finds a living NPC near the object of a script and shifts that object a little away from it.
 * StepAside() searches afresh on each call, so the shifting ends by itself once nobody is within
 * half a metre.
 */
#include "gameplay/missions/actions/StepAside.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"

const NpcController* SomebodyWithin(const Component& script, float metres, glm::vec3 ahead) {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return nullptr;
    const glm::vec3 here = script.GetPlace().Position();
    const auto found = std::ranges::find_if(mission->AllNpcList, [&](const Ref<NpcController>& npc) {
        const glm::vec3 way = npc ? npc->GetPlace().Position() - here : glm::vec3(0);
        // With the default ahead of zero the dot product is 0, so the direction does not matter.
        return npc && &npc->Object() != &script.Object() && npc->IsAlive() && glm::length(way) < metres &&
               glm::dot(way, ahead) >= 0;
    });
    return found == mission->AllNpcList.end() ? nullptr : found->Get();
}

void StepAside(const Component& script) {
    constexpr float apart = 0.5f, pace = 0.4f; // metres, and in a second
    const NpcController* other = SomebodyWithin(script, apart);
    if (!other)
        return;
    Place& place = script.GetPlace();
    const glm::vec3 away = GameObjectUtil::IgnoreY(place.Position() - other->GetPlace().Position());
    // Two at the very same spot have no direction between them, so Right() replaces a zero vector
    // that cannot be normalized.
    place.Move((away == glm::vec3(0) ? place.Right() : Normal(away)) * pace * script.GetWorld().clock.delta,
               Space::World);
}
