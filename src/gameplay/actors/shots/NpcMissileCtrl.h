#pragma once

#include "app/IHitAble.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"

/// A rocket on its way to the player. It bursts at whatever it touches and hurts nobody but him. A bullet, or
/// a rocket of his own, brings it down.
class NpcMissileCtrl : public MissileCtrl, public IHitAble {
public:
    float atkRadius = 2.5f; ///< metres within which its burst hurts

    /// When the target is gone it flies straight on.
    void Init(float damage, SceneObject& target, const MissileParam& param);
    void Explode(bool atk, bool effect) override;

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override { return Object().name; }
    physics::Collider* CurCollider() const override;

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnContact(const Contact& contact) override;
    const FieldList& Fields() const override;

private:
    void Vanish() { Explode(false, false); }
    void MissionStateChangedCallback(MissionState old, MissionState current);

    float damage_ = 0;
    glm::vec3 targetPos_Offset{0}; ///< it aims a little below the eye, so that he sees it come
};
