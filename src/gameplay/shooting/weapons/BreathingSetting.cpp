/*
 * Replaces the aim at each physics step with a point on a swing around a fixed centre, once the
 * still interval is over.
 */
#include "gameplay/shooting/weapons/BreathingSetting.h"

#include "engine/world/World.h"

FIELDS(BreathingSetting, xPeak, yPeak, cycle, interval)

void BreathingSetting::StartBreathing() {
    isStart_ = true;
    isSetCore_ = false;
    time_ = 0;
}

void BreathingSetting::ResetCore(glm::vec2 angles) {
    core_ = angles;
    isSetCore_ = true;
    Random& random = World::Current().random;
    const auto draw = [&random] { return random.Range(-1, 1) < 0 ? -1.f : 1.f; };
    side_.x = draw();
    side_.y = draw();
}

void BreathingSetting::DoBreathing(glm::vec2& angles) {
    constexpr float round = 6.28f;
    if (!isStart_ || cycle <= 0)
        return;
    time_ += static_cast<float>(Clock::PhysicsStep);
    if (time_ < interval)
        return;
    // The centre is taken only now, so aiming during the stillness counts.
    if (!isSetCore_)
        ResetCore(angles);
    const float turn = round / cycle * (time_ - interval);
    // Sideways runs at half speed, which makes the eight: with a cycle of 4 seconds, one sideways
    // swing takes 8.
    const glm::vec2 swing(std::sin(turn), std::sin(turn / 2));
    angles = core_ + 0.1f * glm::vec2(xPeak, yPeak) * side_ * swing;
}
