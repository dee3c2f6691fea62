#pragma once

#include "engine/world/Component.h"

class VehicleController;

/// The ram: while its vehicle moves, it runs over those who are `hitByVehicle`. Solid and a body of its own,
/// so on what keeps its ram as a wreck it must not touch the hull.
class VehicleAttackTrigger : public Component {
public:
    void Init(VehicleController& vehicle);
    void OnContact(const Contact& contact) override;

protected:
    virtual void LogicTrigger(const SceneObject& other);

private:
    Ref<VehicleController> vehicleCtrl_;
};

/// A zone below the seats: a dead passenger who sinks into it is left behind. Rockets pay it no heed.
class VehicleUnrelateTrigger : public Component {
public:
    void Init(VehicleController& vehicle);
    void OnContact(const Contact& contact) override;

private:
    Ref<VehicleController> vehicleCtrl_;
};
