/*
 * Deals one blast's damage to the people, vehicles and things of the running mission within the
 * radius, measured to their positions. The caller passes the same HurtList to all three methods,
 * so whoever one of them has noted is skipped by the next. The weapon must be set, since the
 * damage is read from it.
 */
#include "gameplay/shooting/weapons/Blast.h"

#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/WeaponData.h"

bool HurtList::Add(SceneObject& object) {
    const Ref<SceneObject> added(&object);
    if (std::ranges::find(objects_, added) != objects_.end())
        return false;
    objects_.push_back(added);
    return true;
}

void Blast::HurtPeople(HurtList& hurt) const {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return;
    // Hence the loop runs over a copy, and each reference is checked again, as it may have emptied
    // meanwhile.
    const std::vector<Ref<NpcController>> all = mission->AllNpcList; // a death changes the list
    for (const Ref<NpcController>& each : all) {
        if (!each)
            continue;
        const glm::vec3 position = each->GetPlace().Position();
        // Add comes last, so that only those within reach are noted.
        if (glm::distance(position, place) <= radius && hurt.Add(each->Object()))
            Hurt(*each, position);
    }
}

void Blast::HurtVehicles(HurtList& hurt) const {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return;
    // The player's ride is noted in the list before CheckPlayer spares it. The others take damage
    // without any push.
    for (const Ref<VehicleController>& each : std::vector(mission->AllVehicleList))
        if (each && each->category != VehicleCategory::Paraglider &&
            glm::distance(each->GetPlace().Position(), place) <= radius && hurt.Add(each->Object()) &&
            !each->CheckPlayer())
            each->OnHit(weapon->weaponProperty.GetRealDamage(), glm::vec3(0), nullptr, 0, glm::vec3(0),
                        HitPos::Body, type);
}

void Blast::BreakThings(HurtList& hurt) const {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return;
    for (const Ref<ScenePropController>& prop : std::vector(mission->AllPropList))
        if (prop && glm::distance(prop->GetPlace().Position(), place) <= radius && hurt.Add(prop->Object()))
            prop->Break(type);
}

// Checks neither radius nor list; that is up to the caller. With fewer than two body colliders it
// aims at the person's own position and passes no collider.
void Blast::Hurt(NpcController& npc, glm::vec3 point) const {
    constexpr glm::vec3 below(0, 1.5f, 0);
    constexpr std::size_t aimedAt = 1;
    const NpcModelController* model = npc.Model();
    const NpcCollider* bone =
        model && model->bodyColliders.size() > aimedAt ? model->bodyColliders[aimedAt].Get() : nullptr;
    const glm::vec3 target = bone ? bone->GetPlace().Position() : npc.GetPlace().Position();
    // The push starts 1.5 m under the place: somebody 1.5 m aside at the same height flies off at
    // 45 degrees.
    npc.OnHit(weapon->weaponProperty.GetRealDamage(), point, bone ? bone->CurCollider() : nullptr, force,
              Normal(target - (place - below)), HitPos::Body, type);
}
