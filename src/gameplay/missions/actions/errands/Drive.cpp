/*
 * Puts an actor into a vehicle and completes the order in the same call. Enter checks the actor
 * and the vehicle and boards through DoDrive; OnFrame matters only later, when the vehicle is
 * wrecked and no longer carries him.
 */
#include "gameplay/missions/actions/errands/Drive.h"

#include "core/DebugUtil.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/actions/StepAside.h"

FIELDS_AFTER(ActionEntry, Drive::DriveAction, vehicleCtrl, isDriver, driveAnim, position, eulerAngle, scale)
FIELDS(Drive, driveActions)

Drive::DriveAction* Drive::Entry(std::size_t index) {
    return index < driveActions.size() ? &driveActions[index] : nullptr;
}

void Drive::Enter() {
    if (!Actor() || !Actor()->IsAlive())
        return;
    const DriveAction& action = *Entry(CurIndex());
    if (!action.vehicleCtrl)
        return DebugUtil::LogError("Drive Vehicle null!=>" + Actor()->Name());
    ActionBase::Enter();
    // The action has been entered already, so the actor idles beside the wreck with this order
    // current, and OnFrame can still make him step aside.
    if (!action.vehicleCtrl->IsAlive())
        return Actor()->ChangeAnim(Actor()->DefaultAnim(StateID::Idle));
    DoDrive(action);
    DebugUtil::Log("Drive Enter.=>" + Actor()->Name());
}

/// He stays beside a wreck, and others may have come to it, too.
void Drive::OnFrame() {
    const DriveAction* action = CurStatus() == Status::Activate ? Entry(CurIndex()) : nullptr;
    if (action && action->vehicleCtrl && Actor()->IsAlive() && !action->vehicleCtrl->IsAlive() &&
        !action->vehicleCtrl->Carries(Object()))
        StepAside(*this);
}

void Drive::DoDrive(const DriveAction& action) const {
    // A scale of zero would shrink the actor to nothing, so it becomes 1 on all axes.
    const glm::vec3 scale = action.scale == glm::vec3(0) ? glm::vec3(1) : action.scale;
    action.vehicleCtrl->AddBehaviorAble(Object(), action.isDriver, action.position, scale, action.eulerAngle);
    Actor()->ChangeAnim(action.driveAnim);
    ThrowCompleteEvents(action);
}
