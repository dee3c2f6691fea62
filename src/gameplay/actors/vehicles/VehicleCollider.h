#pragma once

#include "app/IHitAble.h"
#include "engine/world/Component.h"

class VehicleController;
class VehicleModelController;

/// A part of a vehicle's hull. Bullets never hurt it, blows do. All parts of one vehicle answer its name.
class VehicleCollider : public Component, public IHitAble {
public:
    /// `Tag_Glass` lets bullets pass, `Tag_VehicleOff` everything; any other counts as the body.
    std::string curTag = "Tag_Vehicle";

    void Init(VehicleModelController& model);

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override;
    physics::Collider* CurCollider() const override;

    void OnContact(const Contact& contact) override; ///< a dead helicopter crashes
    const FieldList& Fields() const override;

private:
    VehicleController* Vehicle() const;

    Ref<VehicleModelController> vehicleModelCtrl_;
};
