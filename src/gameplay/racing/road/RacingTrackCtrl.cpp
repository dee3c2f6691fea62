/*
 * Sets windows off their walls and follows the car to the end of the piece. Near that end it
 * reports to RacingCtrl once; well past it, it has RacingRoad remove the piece.
 */
#include "gameplay/racing/road/RacingTrackCtrl.h"

#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"

FIELDS(RacingTrackCtrl::WindowTrans, windowObj, pos, rot)
FIELDS(RacingTrackCtrl, EndPoint, windowTransList, windowOffset)

namespace {

constexpr float EndZone = 10; ///< metres before the end
constexpr float Behind = 50;

/// Away from a wall that looks that way.
std::optional<glm::vec3> OutOfWall(float yaw) {
    // The yaw is compared exactly, so 270 or 89.9 gives no direction.
    if (yaw == 0)
        return glm::vec3(0, 0, 1);
    if (yaw == 90)
        return glm::vec3(1, 0, 0);
    if (yaw == 180)
        return glm::vec3(0, 0, -1);
    return {};
}

} // namespace

void RacingTrackCtrl::OnCreated() {
    for (const WindowTrans& window : windowTransList)
        if (const auto out = OutOfWall(window.rot.y); out && window.windowObj)
            window.windowObj->place.SetLocalPosition(window.pos + *out * windowOffset);
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Building));
}

void RacingTrackCtrl::OnPhysicsStep() {
    if (!EndPoint || !RacingCtrl::Instance || !RacingCtrl::IsDriving())
        return;
    // With the end at z = 290, a car at 285 has 5 m left and is reported; at 341 the value is -51
    // and the piece goes.
    const float left = EndPoint->place.Position().z - RacingCtrl::Instance->CarZ();
    if (!carPassing_ && left > 0 && left < EndZone) {
        carPassing_ = true;
        RacingCtrl::Instance->RegisterPassTrack();
    } else if (left < -Behind) {
        if (auto* road = Object().GetAbove<RacingRoad>())
            road->RemoveTrack(*this);
    }
}
