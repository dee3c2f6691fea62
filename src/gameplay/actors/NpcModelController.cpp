#include "gameplay/actors/NpcModelController.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/people/People.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Ragdoll.h"
#include "gameplay/actors/NpcController.h"

using animation::Body;

namespace {

/// Newton seconds for a force of 1. The same blow for light and heavy bones: otherwise a shot in the chest
/// would throw people through half a street.
constexpr float BlowOfForce = 2.5f;

std::vector<std::string> Split(const std::string& cell, char separator) {
    std::vector<std::string> parts;
    std::istringstream text(cell);
    for (std::string part; std::getline(text, part, separator);)
        parts.push_back(part);
    return parts;
}

/// A cell is centre|size, centre|radius or centre|radius|height.
void SetShape(SceneObject& body, std::size_t bone, const std::string& cell) {
    const std::vector<std::string> parts = Split(cell, '|');
    if (parts.size() < 2)
        return;
    people::SetShape(body, bone,
                     {.centre = GameUtil::ToVector3(parts[0]),
                      .size = GameUtil::ToVector3(parts[1]),
                      .radius = GameUtil::ToFloat(parts[1]),
                      .height = parts.size() > 2 ? GameUtil::ToFloat(parts[2]) : 0});
}

} // namespace

void NpcModelController::Init(NpcController& npc, const NpcEntity& row) {
    npcCtrl_ = &npc;
    npcEntity_ = &row;
    for (std::size_t i = 0; i < Body::colliderCount; ++i) {
        SceneObject* bone = Object().Child(Body::BoneNames[i]);
        if (!bone || !bone->Get<physics::Collider>())
            continue;
        auto& collider = GameObjectUtil::GetOrCreatComponent<NpcCollider>(*bone);
        collider.Init(*this, static_cast<animation::Limb>(i));
        bodyColliders.push_back(&collider);
    }
    SetShapes(row.id);
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Npc));
}

void NpcModelController::SetShapes(const std::string& id) {
    const NpcColliderEntity* row = ConfigManager::Instance()->GetNpcColliderEntity(id);
    if (!row)
        return DebugUtil::LogError("NpcCollider: no row " + id);
    const std::array cells{&row->hips,         &row->leftUpperLeg, &row->leftUpperLeg, &row->leftLowerLeg,
                           &row->leftLowerLeg, &row->spine,        &row->leftUpperArm, &row->leftUpperArm,
                           &row->leftLowerArm, &row->leftLowerArm, &row->head};
    for (std::size_t i = 0; i < cells.size(); ++i)
        SetShape(Object(), i, *cells[i]);
    const std::vector<std::string> strikes = Split(row->atkCollider, '$');
    for (std::size_t i = 0; i < strikes.size(); ++i)
        if (Body::colliderCount + i < Body::BoneNames.size())
            SetShape(Object(), Body::colliderCount + i, strikes[i]);
}

NpcModel NpcModelController::GetModelType() const {
    return npcEntity_ ? static_cast<NpcModel>(GameUtil::ToInt(npcEntity_->id) / 100) : NpcModel::None;
}

NpcCollider* NpcModelController::GetBodyColliderByBone(animation::Limb bone) const {
    const auto found = std::ranges::find_if(
        bodyColliders, [bone](const auto& each) { return each && each->Bone() == bone; });
    if (found != bodyColliders.end())
        return found->Get();
    return bodyColliders.empty() ? nullptr : bodyColliders.front().Get();
}

void NpcModelController::SetRagdollState(RagdollState state) {
    state_ = state;
    auto* ragdoll = Object().Get<physics::Ragdoll>();
    if (!ragdoll)
        return;
    if (state == RagdollState::Ragdolled)
        ragdoll->Fall();
    else
        ragdoll->Stand();
}

void NpcModelController::AddForce(const SceneObject* bone, glm::vec3 direction, float force) const {
    for (const Ref<NpcCollider>& each : bodyColliders)
        if (each && &each->Object() == bone)
            if (auto* body = bone->Get<physics::Body>())
                return body->Strike(direction * force * BlowOfForce);
}

bool NpcModelController::OnMessage(std::string_view name, std::string_view value) {
    if (name == "EnableAttackCollider" || name == "DisableAttackCollider") {
        SwitchAttackCollider(GameUtil::ToInt(value), name.starts_with('E'));
        return true;
    }
    return name == "DoShoot";
}

void NpcModelController::SwitchAttackCollider(int index, bool on) const {
    DebugUtil::Log((on ? "Enable AttackCollider index:" : "Disable AttackCollider index:") +
                   std::to_string(index));
    if (index < 0 || index > 3)
        return;
    const SceneObject* bone =
        Object().Child(Body::BoneNames[Body::colliderCount + static_cast<std::size_t>(index)]);
    if (!bone)
        return;
    if (auto* collider = bone->Get<physics::Collider>())
        collider->SetEnabled(on);
    if (auto* body = bone->Get<physics::Body>())
        body->SetKinematic(!on);
}
