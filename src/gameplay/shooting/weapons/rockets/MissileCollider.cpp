/*
 * Decides what a touch means for a rocket. OnContact drops contacts that must not count, then
 * either HurtExactly deals direct damage or the coarse test accepts what is left, and a hit makes
 * the MissileCtrl explode. The exact collider enters its victims in the rocket's hit list, the
 * same list that the blast is given afterwards.
 */
#include "gameplay/shooting/weapons/rockets/MissileCollider.h"

#include "core/DebugUtil.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/shots/NpcMissileCtrl.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"
#include "rules/arsenal/WeaponData.h"

FIELDS(MissileCollider, missileCtrl, checkExact)

void MissileCollider::OnContact(const Contact& contact) {
    SceneObject& other = contact.collider.Object();
    DebugUtil::Log("this:" + Object().name + " other:" + other.Describe());
    // Contacts in the first 1.5 metres of flight are dropped, not kept for later.
    if (other.Get<VehicleUnrelateTrigger>() || (missileCtrl && !missileCtrl->IsAway()))
        return;
    if (other.Get<NpcMissileCtrl>())
        return; // it brings both down, without harm
    // The coarse collider leaves people and props to the exact one, and skips other rocket
    // colliders, so that the two triggers of one rocket do not set each other off.
    const bool meets = checkExact ? HurtExactly(other)
                                  : !other.Get<MissileCollider>() && !other.Get<NpcCollider>() &&
                                        !other.Get<ScenePropCollider>();
    if (meets && missileCtrl)
        missileCtrl->Explode(true, true);
}

/// False for what is none of its business.
bool MissileCollider::HurtExactly(SceneObject& other) {
    if (const auto* bone = other.Get<NpcCollider>()) {
        NpcController* npc = bone->GetNpcCtrl();
        // Registering comes first, since it is what refuses a second hit: a person with several
        // bone colliders is hurt through the first one touched. The result is true even when no
        // harm was done, because the rocket has still met a body.
        if (npc && missileCtrl && missileCtrl->RegisterHited(npc->Object()))
            missileCtrl->HurtDirectly(*npc, GetPlace().Position(), other.place.Position());
        return true;
    }
    if (const auto* model = other.Get<ScenePropCollider>()) {
        if (model->propCtrl && missileCtrl && missileCtrl->RegisterHited(model->propCtrl->Object()))
            model->propCtrl->Break(HitType::RPG);
        return true;
    }
    auto* part = other.Get<VitalPartCtrl>();
    if (!part)
        return false;
    // A weak point is registered as its own object, not under an owner, so it counts apart from
    // the person hit above.
    if (missileCtrl && missileCtrl->RegisterHited(other))
        part->OnHit(missileCtrl->Weapon()->weaponProperty.GetRealDamage(), glm::vec3(0), nullptr, 0,
                    glm::vec3(0), HitPos::Body, HitType::RPG);
    return true;
}
