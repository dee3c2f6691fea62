#include "gameplay/actors/falls/Lids.h"

#include "engine/physics/Collider.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

/// Nothing stops a bullet there, as a hull would.
bool IsHatch(const VehicleController& thing) { return thing.Model() && thing.Model()->colliders.empty(); }

} // namespace

void PassThroughLids(physics::Ragdoll& doll) {
    constexpr float near = 3;      // metres
    constexpr float level = 0.99f; // of what looks up: less, and it stands open
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return;
    const glm::vec3 him = doll.GetPlace().Position();
    for (const Ref<VehicleController>& hatch : mission->AllVehicleList)
        if (hatch && IsHatch(*hatch) && glm::distance(hatch->GetPlace().Position(), him) < near)
            for (const physics::Collider* part : hatch->Object().GetAll<physics::Collider>())
                if (part->GetPlace().Up().y < level)
                    doll.PassThrough(*part);
}
