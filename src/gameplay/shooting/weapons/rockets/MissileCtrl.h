#pragma once

#include "gameplay/shooting/weapons/Blast.h"
#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

enum class RPGMissileType { Common, Halloween };
constexpr auto NamesOf(RPGMissileType) { return std::to_array<std::string_view>({"Common", "Halloween"}); }

/// The player's rocket on its way: to somebody, or straight at a point. Explodes at what its colliders meet,
/// and moves with the physics steps, so that it flies through nobody when frames are long.
class MissileCtrl : public Component {
public:
    // Authored.
    RPGMissileType type = RPGMissileType::Common; ///< look and sound of the explosion
    Ref<SceneObject> model;                       ///< spins
    float modelRotateSpeed = 200;                 ///< degrees a second
    float explodeScale = 1;
    float explodeForce = 60; ///< on people around it

    void Init(std::shared_ptr<WeaponData> weapon, const MissileParam& param, SceneObject* target,
              glm::vec3 point);
    /// Once. Without both it just disappears.
    virtual void Explode(bool atk, bool effect);
    /// Each is hurt at most once; false when it was already.
    bool RegisterHited(SceneObject& object) { return hited_.Add(object); }
    void HurtDirectly(NpcController& npc, glm::vec3 from, glm::vec3 point) const;
    const std::shared_ptr<WeaponData>& Weapon() const { return weapon_; }
    /// Before that nothing stops it: who looks down from a roof fires close over its parapet.
    bool IsAway() const { return flown_ > 1.5f; }

    void OnPhysicsStep() override;
    const FieldList& Fields() const override;

protected:
    bool LockMode() const { return bool(targetObj); }
    void Fly(float seconds); ///< faster and ahead
    void TurnTo(glm::vec3 point, float share);
    void HomeOn(glm::vec3 point, float seconds); ///< once it is away; hard when it is near
    void ShowExplosion(glm::vec3 place) const;

    MissileParam missileParam;
    Ref<SceneObject> targetObj;
    glm::vec3 targetPos{0};
    float curVelocity = 0, lifeTimer = 0;
    bool moveState = true;

private:
    std::shared_ptr<WeaponData> weapon_;
    HurtList hited_;
    bool hasExploded_ = false;
    float flown_ = 0; ///< metres
};
