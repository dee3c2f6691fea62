#include "gameplay/actors/vehicles/VehicleTriggers.h"

#include "core/DebugUtil.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "core/settings/ConstsHelper.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"

namespace {

NpcController* OwnerOfBone(const SceneObject& object) {
    const bool isBone =
        object.tag == NameOf(TagType::Tag_NpcHead) || object.tag == NameOf(TagType::Tag_NpcBody);
    const auto* bone = isBone ? object.Get<NpcCollider>() : nullptr;
    return bone ? bone->GetNpcCtrl() : nullptr;
}

void RunOver(const VehicleController& vehicle, NpcController& npc) {
    const NpcCollider* torso = BoneToHit(&npc, animation::Limb::Spine);
    if (!torso)
        return;
    const glm::vec3 point = torso->GetPlace().Position();
    npc.OnHit(npc.curHp, point, torso->CurCollider(), vehicle.CurMoveSpeed() * ConstsHelper::VehicleForce,
              Normal(GameObjectUtil::IgnoreY(point - vehicle.GetPlace().Position())), HitPos::Body,
              HitType::Vehicle);
}

} // namespace

void VehicleAttackTrigger::Init(VehicleController& vehicle) {
    vehicleCtrl_ = &vehicle;
    if (auto* collider = Object().Get<physics::Collider>())
        collider->SetTrigger(false);
    auto& body = GameObjectUtil::GetOrCreatComponent<physics::Body>(Object());
    body.SetGravity(false);
    body.SetKinematic(false);
    body.Freeze();
}

void VehicleAttackTrigger::OnContact(const Contact& contact) {
    if (!contact.solid)
        LogicTrigger(contact.collider.Object());
}

void VehicleAttackTrigger::LogicTrigger(const SceneObject& other) {
    NpcController* npc = OwnerOfBone(other);
    if (!vehicleCtrl_ || vehicleCtrl_->CurMoveSpeed() <= 0 || !npc || !npc->hitByVehicle ||
        vehicleCtrl_->CheckHited(npc->Name()))
        return;
    vehicleCtrl_->RegisterHited(npc->Name());
    DebugUtil::Log("Collider Name:" + other.name);
    vehicleCtrl_->AfterFrames(1,
                              [vehicle = vehicleCtrl_, victim = Ref(npc)] { // the model may change meanwhile
                                  if (victim)
                                      RunOver(*vehicle, *victim);
                              });
}

void VehicleUnrelateTrigger::Init(VehicleController& vehicle) {
    vehicleCtrl_ = &vehicle;
    if (auto* collider = Object().Get<physics::Collider>())
        collider->SetTrigger(true);
    Object().SetLayer(static_cast<int>(LayerType::Layer_Scene));
}

/// Who is bowed over in his seat stays aboard, and an arm that hangs over the side leaves him there.
void VehicleUnrelateTrigger::OnContact(const Contact& contact) {
    const SceneObject& bone = contact.collider.Object();
    NpcController* npc = OwnerOfBone(bone);
    if (vehicleCtrl_ && npc && !npc->IsAlive() && vehicleCtrl_ == npc->CurVehicle() &&
        !vehicleCtrl_->CheckDriver(npc->Object()) && npc->Model()->State() == RagdollState::Ragdolled &&
        npc->Model()->GetBodyColliderByBone(animation::Limb::Hips) == bone.Get<NpcCollider>())
        vehicleCtrl_->RemoveBehaviorAble(npc->Object());
}
