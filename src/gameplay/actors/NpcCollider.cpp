#include "gameplay/actors/NpcCollider.h"

#include "core/Layers.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"

void NpcCollider::Init(NpcModelController& model, animation::Limb limb) {
    model_ = &model;
    bone_ = limb;
    NoticeScenery(false);
}

void NpcCollider::NoticeScenery(bool notices) {
    if (physics::Collider* collider = CurCollider())
        collider->NoticeScenery(notices);
}

HitPos NpcCollider::GetHitPos() const {
    using enum animation::Limb;
    switch (bone_) {
    case Hips: return HitPos::Hips;
    case Head: return HitPos::Head;
    case UpperLegLeft:
    case LowerLegLeft: return HitPos::LeftLeg;
    case UpperLegRight:
    case LowerLegRight: return HitPos::RightLeg;
    case UpperArmLeft:
    case LowerArmLeft: return HitPos::LeftArm;
    case UpperArmRight:
    case LowerArmRight: return HitPos::RightArm;
    default: return HitPos::Body;
    }
}

NpcController* NpcCollider::GetNpcCtrl() const { return model_ ? model_->GetNpcCtrl() : nullptr; }

std::string NpcCollider::GetName() const {
    const NpcController* npc = GetNpcCtrl();
    return npc ? npc->Name() : "";
}

physics::Collider* NpcCollider::CurCollider() const { return Object().Get<physics::Collider>(); }

void NpcCollider::OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force,
                        glm::vec3 direction, HitPos pos, HitType type) {
    if (NpcController* npc = GetNpcCtrl())
        npc->OnHit(damage, point, collider, force, direction, pos, type);
}

void NpcCollider::OnContact(const Contact& contact) {
    if (bone_ != animation::Limb::LowerLegLeft)
        return;
    const std::string& tag = contact.collider.Object().tag;
    NpcController* npc = GetNpcCtrl();
    if (npc && npc->isDrop && (tag == NameOf(TagType::Tag_Ground) || tag == NameOf(TagType::Tag_Building)))
        npc->DropDie();
}
