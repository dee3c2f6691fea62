#pragma once

#include "gameplay/missions/actions/ActionBase.h"

class VehicleController;

/// Boards a vehicle, from wherever the actor is and in no time: an order's `delay` does not count. Nobody
/// boards a wreck. Getting off is the vehicle's business, by the event `LeaveVehicle`.
class Drive : public ActionBase {
public:
    struct DriveAction : ActionEntry {
        Ref<VehicleController> vehicleCtrl;
        bool isDriver = false;
        std::string driveAnim;
        glm::vec3 position{0}, eulerAngle{0}; ///< seen from the vehicle
        glm::vec3 scale{1};                   ///< zero counts as 1
        const FieldList& Fields() const;
    };

    std::vector<DriveAction> driveActions;

    void Enter() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    DriveAction* Entry(std::size_t index) override;

private:
    void DoDrive(const DriveAction& action) const;
};
