/*
 * Moves the pitch along a curve of three straight pieces, scaled once per kick by the view.
 */
#include "gameplay/shooting/weapons/RecoilSetting.h"

#include "engine/world/Clock.h"

FIELDS(RecoilSetting, upDis, upTime, downDis, downTime, backDis, backTime, minFoV, maxFoV)

void RecoilSetting::StartRecoil(float fov) {
    if (isStart_)
        return;
    isStart_ = true;
    time_ = 0;
    // With 30 and 40, a view of 20 counts as 30 and kicks 0.75 as far.
    scale_ = std::max(fov, minFoV) / maxFoV;
}

/// Degrees above the aim, at the widest view.
float RecoilSetting::HeightAt(float time) const {
    const auto share = [time](float begin, float length) {
        return length > 0 ? std::clamp((time - begin) / length, 0.f, 1.f) : 0.f;
    };
    return upDis * share(0, upTime) - downDis * share(upTime, downTime) +
           backDis * share(upTime + downTime, backTime);
}

void RecoilSetting::DoRecoil(glm::vec2& angles) {
    if (!isStart_)
        return;
    const float before = HeightAt(time_);
    time_ += static_cast<float>(Clock::PhysicsStep);
    // Adds only this step's difference, so the player's own aiming during the kick is kept. Less
    // pitch looks higher.
    angles.x -= scale_ * (HeightAt(time_) - before);
    isStart_ = time_ <= upTime + downTime + backTime;
}
