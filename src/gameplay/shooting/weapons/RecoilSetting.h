#pragma once

#include "engine/base/Fields.h"

/// How a shot kicks the aim: up, down again, and a last bit up. The camera keeps a copy and steps it.
struct RecoilSetting {
    // Authored: degrees at the widest view, and seconds.
    float upDis = 0, upTime = 0;
    float downDis = 0, downTime = 0;
    float backDis = 0, backTime = 0;
    /// Fields of view: a narrow one kicks less, but not below the share of the least one.
    float minFoV = 30, maxFoV = 40;

    RecoilSetting() = default;
    RecoilSetting(float upD, float upT, float downD, float downT, float backD, float backT, float maxfov,
                  float minfov)
        : upDis(upD), upTime(upT), downDis(downD), downTime(downT), backDis(backD), backTime(backT),
          minFoV(minfov), maxFoV(maxfov) {}

    void StartRecoil(float fov); ///< nothing while one runs
    bool IsStart() const { return isStart_; }
    /// One physics step on an aim: pitch and yaw in degrees, of which only the pitch moves.
    void DoRecoil(glm::vec2& angles);

    const FieldList& Fields() const;

private:
    float HeightAt(float time) const;

    float scale_ = 1, time_ = 0;
    bool isStart_ = false;
};
