#pragma once

#include "engine/world/SceneObject.h"
#include "gameplay/actors/NpcCollider.h"

class NpcAttackTrigger;
class NpcInvincible;
class NpcPropController;
struct NpcEntity;
struct NpcPropEntity;

/// Who is not ragdolled is held: by his animation, or dead in his seat.
enum class RagdollState { Ragdolled, Seated };
/// The builds of body; the hundreds of a row's id.
enum class NpcModel { None, Man_Strong, Man_Normal, Woman_Normal, Man_Fat, Man_Player };

/// On the body of a person: makes its bones ones that can be hit, lets it fall, puts into its hand what its
/// animation needs, and hears what the animation calls out.
class NpcModelController : public Component {
public:
    /// Where a thing is held, and during which animations.
    struct PropEquip {
        std::string_view propId;
        Ref<SceneObject> propContainer;
        std::span<const std::string> contactAnims;
    };

    Ref<NpcInvincible> invincibleCtrl; ///< authored, where the body has a shell

    /// In the order of animation::Limb.
    std::vector<Ref<NpcCollider>> bodyColliders;
    std::array<Ref<NpcAttackTrigger>, 4> attackTriggers; ///< left hand, right hand, left foot, right foot
    std::vector<PropEquip> PropEquipList;
    Ref<NpcPropController> curPropCtrl; ///< from the first animation that needs it until it is dropped
    std::function<void()> hitCallback;  ///< rides on each of its tracers

    void Init(NpcController& npc, const NpcEntity& row);
    NpcController* GetNpcCtrl() const;
    NpcModel GetModelType() const;

    /// That of the bone, or else the first one. Null for a body that cannot be hit.
    NpcCollider* GetBodyColliderByBone(animation::Limb bone) const;
    SceneObject* GetBone(std::string_view name) const { return Object().Find(name); }

    RagdollState State() const { return state_; }
    /// Falls out of any pose. Who falls in his seat stays there and slumps, when he is to be seated.
    void SetRagdollState(RagdollState state);
    /// Pushes that bone of a body that falls. A rifle's bullet has a force of 35.
    void AddForce(const SceneObject* bone, glm::vec3 direction, float force) const;

    const PropEquip* GetPropEquip(std::string_view animId, std::string_view propId) const;
    void UnloadProp(bool alive);
    void DoShoot(); ///< in a match only while the fight runs

    void OnCreated() override;
    const FieldList& Fields() const override;
    /// `DoShoot`; `EnableAttackCollider` and `DisableAttackCollider` with the index of a trigger.
    bool OnMessage(std::string_view name, std::string_view value) override;

private:
    void SetShapes(const std::string& id);
    void InitAttackTriggers(NpcController& npc);
    void InitPropEquips();
    void NpcAnimChangedCallback(NpcController* npc, const std::string& animId);
    void Equip(const NpcPropEntity& row, SceneObject& container);
    void SwitchAttackCollider(int index, bool on) const;

    Ref<NpcController> npcCtrl_;
    const NpcEntity* npcEntity_ = nullptr;
    RagdollState state_ = RagdollState::Seated;
};
