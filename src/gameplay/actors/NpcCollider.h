#pragma once

#include "app/IHitAble.h"
#include "engine/animation/figures/Skeleton.h"
#include "engine/world/Component.h"

class NpcController;
class NpcModelController;

/// A bone of a person that can be hit. All bones of one person answer the same name, so a shot through
/// several of them counts once.
class NpcCollider : public Component, public IHitAble {
public:
    void Init(NpcModelController& model, animation::Limb limb);

    /// Most of the time nobody asks what a person touches on his way.
    void NoticeScenery(bool notices);

    animation::Limb Bone() const { return bone_; }
    HitPos GetHitPos() const;
    NpcController* GetNpcCtrl() const; ///< null while nobody owns the body

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override;
    physics::Collider* CurCollider() const override;

    /// Who falls from high up dies when the left lower leg meets the ground.
    void OnContact(const Contact& contact) override;

private:
    Ref<NpcModelController> model_;
    animation::Limb bone_ = animation::Limb::Spine;
};
