#include "gameplay/shooting/weapons/RecoilSetting.h"

#include "engine/world/Clock.h"

FIELDS(RecoilSetting, upDis, upTime, downDis, downTime, backDis, backTime, minFoV, maxFoV)

void RecoilSetting::StartRecoil(float fov) {
    if (isStart_)
        return;
    isStart_ = true;
    time_ = 0;
    scale_ = std::max(fov, minFoV) / maxFoV;
}

void RecoilSetting::DoRecoil(glm::vec2& angles) {
    if (!isStart_)
        return;
    constexpr auto step = static_cast<float>(Clock::PhysicsStep);
    constexpr float rounding = step / 100; // a phase has as many steps as fit into it
    time_ += step;
    const float way = step * scale_, time = time_ - rounding;
    if (time <= upTime)
        angles.x -= way * upDis / upTime;
    else if (time <= upTime + downTime)
        angles.x += way * downDis / downTime;
    else if (time <= upTime + downTime + backTime)
        angles.x -= way * backDis / backTime;
    else
        isStart_ = false;
}
