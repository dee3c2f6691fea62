/*
 * Turns the touch of a striking limb into one hit. Init fetches or adds the collider and the body
 * and must run before Arm, which uses both. Each arming allows a single blow, because OnContact
 * switches the collider off as soon as it finds something that can be hit.
 */
#include "gameplay/actors/fights/NpcAttackTrigger.h"

#include "core/DebugUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/physics/Body.h"
#include "engine/physics/Colliders.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"

void NpcAttackTrigger::Init(NpcController& npc) {
    npcCtrl_ = &npc;
    collider_ = Object().Get<physics::Collider>();
    if (!collider_)
        collider_ = &Object().Add<physics::SphereCollider>();
    rigidbody_ = &GameObjectUtil::GetOrCreatComponent<physics::Body>(Object());
    // Only now, as Arm needs both parts.
    Arm(false);
    collider_->SetTrigger(true);
    rigidbody_->SetGravity(false);
    rigidbody_->Freeze();
}

void NpcAttackTrigger::Arm(bool on) {
    collider_->SetEnabled(on);
    // The body is kinematic exactly while unarmed; a landed blow alone does not make it so again.
    rigidbody_->SetKinematic(!on);
}

void NpcAttackTrigger::OnContact(const Contact& contact) {
    constexpr float force = 30;
    // All touches of one step are told, also those after the one that has used the blow up.
    if (!npcCtrl_ || !npcCtrl_->IsAlive() || !collider_->IsEnabled())
        return;
    auto* thing = contact.collider.Object().Get<IHitAble>();
    const auto* bone = dynamic_cast<NpcCollider*>(thing);
    // Things that are no NpcCollider pass with a null bone; a collider of the attacker himself is
    // ignored and leaves the blow unspent.
    if (!thing || (bone && npcCtrl_ == bone->GetNpcCtrl()))
        return;
    DebugUtil::Log(npcCtrl_->Name() + " Attack " + thing->GetName() + ".");
    collider_->SetEnabled(false);
    // The push runs from the fist to the place of the thing.
    const glm::vec3 point = GetPlace().Position();
    thing->OnHit(npcCtrl_->meleeAtk, point, thing->CurCollider(), force,
                 Normal(thing->CurTransform().Position() - point), HitPos::Body, HitType::Npc);
    if (onHitCallback_)
        onHitCallback_();
}
