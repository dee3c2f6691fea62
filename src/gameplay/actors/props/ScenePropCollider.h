#pragma once

#include "app/IHitAble.h"
#include "engine/world/SceneObject.h"

class NpcCollider;
class SceneDropPropController;
class ScenePropController;
namespace animation {
class Animator;
}
namespace physics {
class Body;
}

/// On the model of a thing: what bullets hit. That of a falling thing is a body of its own, and strikes
/// whoever touches it, also while it still hangs.
class ScenePropCollider : public Component, public IHitAble {
public:
    Ref<ScenePropController> propCtrl;    ///< else the thing that loads it
    Ref<physics::Collider> collider;      ///< else the one beside it
    std::vector<Ref<SceneObject>> models; ///< the pieces that the hint marks
    Ref<animation::Animator> animator;
    bool clearsTheWay = false; ///< spent, it no longer stands where it was hit, and bullets pass there

    void Init(ScenePropController& prop);
    void GiveWay();

    void OnHit(float damage, glm::vec3 point, physics::Collider* hitCollider, float force,
               glm::vec3 direction, HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override;
    physics::Collider* CurCollider() const override;

    void OnContact(const Contact& contact) override;
    const FieldList& Fields() const override;

private:
    void ComeLoose();
    void Rebound();
    void Strike(NpcCollider& bone);
    void Land();

    Ref<SceneDropPropController> falling_;
    Ref<physics::Body> rigidbody_;
};
