/*
 * Flies a scene-placed missile frame by frame: it ages, turns, gains speed, then moves along its
 * own forward axis. Contact and old age both end in Explode, and isMove stops the flight as well
 * as a second explosion.
 */
#include "gameplay/shooting/weapons/rockets/Missile.h"

#include "core/DebugUtil.h"
#include "engine/picture/things/Particles.h"
#include "engine/world/World.h"

FIELDS(Missile, MaximumRotationSpeed, AcceleratedVeocity, MaximumVelocity, MaximumLifeTime,
       AccelerationPeriod, Target, ps, model)

void Missile::OnFrame() {
    if (!isMove)
        return;
    const float seconds = GetWorld().clock.delta;
    lifeTime += seconds;
    if (lifeTime > MaximumLifeTime)
        return Explode();
    // Until AccelerationPeriod is over it aims straight up, then at where the target is in this
    // frame. Without a target it keeps its heading.
    if (Target)
        TurnTo(lifeTime < AccelerationPeriod ? glm::vec3(0, 1, 0)
                                             : Normal(Target->place.Position() - GetPlace().Position()),
               seconds);
    if (CurrentVelocity < MaximumVelocity)
        CurrentVelocity += seconds * AcceleratedVeocity;
    GetPlace().SetPosition(GetPlace().Position() + GetPlace().Forward() * CurrentVelocity * seconds);
}

void Missile::TurnTo(glm::vec3 direction, float seconds) {
    const auto towards = Transform::Looking(direction, GetPlace().Up());
    // Speed is a divisor below. It grows after the turn, so a missile starting at 0 does not turn
    // in its first frame.
    if (CurrentVelocity <= 0 || !towards)
        return;
    // Rounding can push the dot product just past 1, where acos gives NaN.
    const float angle =
        glm::degrees(std::acos(std::clamp(glm::dot(GetPlace().Forward(), direction), -1.f, 1.f)));
    // At speed 15 of 30 the rate is 60 degrees a second, so 90 degrees take 1.5 seconds and a
    // frame of 0.03 makes 1/50 of the turn. What needs under half a second is turned at once,
    // which also keeps a zero out of the last division.
    const float turn = angle / (MaximumRotationSpeed * CurrentVelocity / MaximumVelocity); ///< seconds
    GetPlace().SetRotation(turn < 0.5f ? *towards : Between(GetPlace().Rotation(), *towards, seconds / turn));
}

void Missile::Explode() {
    if (!isMove)
        return;
    isMove = false;
    DebugUtil::LogTrace("爆炸");
    if (ps)
        ps->Play();
    if (model)
        model->SetActive(false);
}
