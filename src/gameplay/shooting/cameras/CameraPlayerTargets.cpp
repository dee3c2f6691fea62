// Whom the sniper view finds, and how it flies there.
#include "engine/picture/Camera.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"

namespace {

constexpr float RotateSpeed = 5; ///< shares of the turn in a second
constexpr float OffsetY = 0.5f;  ///< metres above the feet
constexpr float KeepDistance = 6;

glm::vec3 AimPoint(const SceneObject& goal) { return goal.place.Position() + glm::vec3(0, OffsetY, 0); }

} // namespace

void CameraPlayer::LockTarget(SceneObject& goal, std::function<void()> callback) {
    updateRot = false;
    // The speed is the distance at the start, so the whole way would take a second. From 30 metres
    // it flies at 30 metres a second and, if the goal stands still, ends after 24 metres, or 0.8
    // seconds. A second call replaces a running flight, whose callback is then never called.
    lock_ = {&goal, glm::distance(GetPlace().Position(), AimPoint(goal)), std::move(callback)};
}

void CameraPlayer::LockLogic(float seconds) {
    // A goal that is gone skips the flight and goes straight to the callback.
    if (lock_->target) {
        Place& place = GetPlace();
        const glm::vec3 aim = AimPoint(*lock_->target), way = aim - place.Position();
        place.SetPosition(place.Position() + Normal(way) * lock_->speed * seconds);
        // Looks from the new position; without a direction to look in, the turn stays.
        if (const auto look = Transform::Looking(aim - place.Position()))
            place.SetRotation(Between(place.Rotation(), *look, RotateSpeed * seconds));
        if (glm::distance(place.Position(), aim) > KeepDistance)
            return;
    }
    const LockFlight ended = std::move(*lock_);
    // Cleared before the call, so that the callback can itself start another flight without losing
    // it here.
    lock_.reset();
    if (ended.callback)
        ended.callback();
}

NpcController* CameraPlayer::GetNearNpc() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    const picture::Camera* camera = GetCamera();
    if (!mission || !camera)
        return nullptr;
    const glm::vec2 middle = camera->ShareToScreen({0.5f, 0.5f});
    NpcController* nearest = nullptr;
    float least = 0;
    for (const Ref<NpcController>& npc : mission->AllNpcList) {
        if (!npc || !npc->IsAlive())
            continue;
        // Measured on the screen, not in metres: depth is dropped.
        const float distance = glm::distance(middle, glm::vec2(camera->ToScreen(npc->GetPlace().Position())));
        // The first one alive always enters, as `least` means nothing before; on a tie the earlier
        // in the list stays.
        if (!nearest || distance < least) {
            nearest = npc.Get();
            least = distance;
        }
    }
    return nearest;
}
