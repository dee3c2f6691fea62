#pragma once

#include "engine/world/SceneObject.h"

class EffectController;
class VehicleAttackTrigger;
class VehicleController;
class VehicleUnrelateTrigger;
class VitalPartCtrl;
namespace physics {
class Collider;
}

/// On the root of a vehicle's model: names the parts through which it meets the world. Each may be missing.
class VehicleModelController : public Component {
public:
    // Authored.
    std::vector<Ref<physics::Collider>>
        colliders; ///< body, unless a VehicleCollider beside one says otherwise
    std::vector<Ref<VehicleAttackTrigger>> atkTriggers;
    Ref<VehicleUnrelateTrigger> unrelateTrigger;
    Ref<SceneObject> onPoint;                ///< where the driver's feet are
    std::vector<Ref<SceneObject>> offPoints; ///< exits; a wreck drifts towards the first
    std::vector<Ref<SceneObject>> lightPoints;
    std::string runClip_0, runClip_1;                  ///< the engine while the player rides, and else
    std::vector<Ref<VitalPartCtrl>> vitalPartCtrlList; ///< a paraglider bursts at the first

    void Init(VehicleController& vehicle);
    VehicleController* Vehicle() const;

    /// The model itself for -1 and for an exit that is empty; null for one that it does not have.
    SceneObject* GetOffPoint(int index) const;
    void HandleLights(bool open);
    void DestroyRigidbodys(); ///< it runs over nobody any more
    bool CheckVitalPart(VitalPartCtrl* part) const;

    void OnFirstFrame() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    void LayDecks();
    void CreateLights();
    void VitalPartHitedCallback(VitalPartCtrl* part, float damage);

    Ref<VehicleController> vehicleCtrl_;
    std::vector<Ref<EffectController>> lstEffectCtrl_;
};
