#pragma once

#include "engine/world/SceneObject.h"
#include "gameplay/actors/NpcCollider.h"

struct NpcEntity;

enum class RagdollState { Ragdolled, Animated };
/// The builds of body; the hundreds of a row's id.
enum class NpcModel { None, Man_Strong, Man_Normal, Woman_Normal, Man_Fat, Man_Player };

/// On the body of a person: makes its bones ones that can be hit, lets it fall, and hears what its animations
/// call out.
class NpcModelController : public Component {
public:
    /// In the order of animation::Limb.
    std::vector<Ref<NpcCollider>> bodyColliders;

    void Init(NpcController& npc, const NpcEntity& row);
    NpcController* GetNpcCtrl() const { return npcCtrl_.Get(); }
    NpcModel GetModelType() const;

    /// That of the bone, or else the first one. Null for a body that cannot be hit.
    NpcCollider* GetBodyColliderByBone(animation::Limb bone) const;
    SceneObject* GetBone(std::string_view name) const { return Object().Find(name); }

    RagdollState State() const { return state_; }
    /// Falls out of any pose; back again it freezes as it lies.
    void SetRagdollState(RagdollState state);
    /// Pushes that bone of a body that falls. A rifle's bullet has a force of 35.
    void AddForce(const SceneObject* bone, glm::vec3 direction, float force) const;

    /// `DoShoot`, `EnableAttackCollider` and `DisableAttackCollider`: left hand, right hand, left foot, right
    /// foot.
    bool OnMessage(std::string_view name, std::string_view value) override;

private:
    void SetShapes(const std::string& id);
    void SwitchAttackCollider(int index, bool on) const;

    Ref<NpcController> npcCtrl_;
    const NpcEntity* npcEntity_ = nullptr;
    RagdollState state_ = RagdollState::Animated;
};
