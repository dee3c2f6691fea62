/*
 * Flies a tracer from start to end in a fixed time and then calls back. Init sets it off, frames
 * move it, and physics steps count the time and end the flight, so the drawn place never decides
 * the arrival.
 */
#include "gameplay/actors/shots/NpcBullet.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "engine/picture/things/Trail.h"
#include "engine/world/World.h"

#include <utility>

FIELDS(NpcBullet, moveTime, offsetTime, trail, passes)

void NpcBullet::Init(glm::vec3 start, glm::vec3 end, std::function<void()> arriveCallback) {
    if (const float seconds = ModeRules::Current().tracerSeconds; trail && seconds > 0)
        trail->time = seconds;
    arriveCallback_ = std::move(arriveCallback);
    timer_ = 0;
    // The speed follows from the way: 30 metres at a moveTime of 0.3 give 100 metres a second.
    // moveTime has to be above zero.
    speed_ = (end - start) / moveTime;
    isMove_ = true;
    GetPlace().SetPosition(start);
    GetPlace().LookAt(end);
    Object().SetActive(true);
}

void NpcBullet::OnFrame() {
    if (isMove_)
        GetPlace().SetPosition(GetPlace().Position() + speed_ * GetWorld().clock.delta);
}

bool NpcBullet::CheckArrived() {
    timer_ += static_cast<float>(Clock::PhysicsStep);
    return timer_ >= moveTime + offsetTime;
}

void NpcBullet::OnPhysicsStep() {
    if (!isMove_ || !CheckArrived())
        return;
    // All of this is reset before the callback runs, because an Init from within it sets the flag
    // and the active state anew, and a later reset would undo that.
    isMove_ = false;
    Object().SetActive(false);
    AudioManager::Instance()->PlaySound3D(passes, GetPlace().Position());
    // The callback may fire again, and get this very tracer.
    if (const auto callback = std::exchange(arriveCallback_, {}))
        callback();
}
