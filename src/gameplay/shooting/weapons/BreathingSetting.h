#pragma once

#include "engine/base/Fields.h"

/// How the aim drifts while somebody looks through a scope: a lying figure of eight around where it rested.
/// The camera keeps a copy and steps it.
struct BreathingSetting {
    // Authored.
    float xPeak = 0, yPeak = 0; ///< tenths of a degree, up and down and to the sides
    float cycle = 0;            ///< seconds of one swing up and down; 0 or less: it holds still
    float interval = 0;         ///< seconds of stillness after each start

    BreathingSetting() = default;
    BreathingSetting(float x, float y, float seconds, float stillness)
        : xPeak(x), yPeak(y), cycle(seconds), interval(stillness) {}

    void StartBreathing(); ///< also from the beginning, while it runs
    void EndBreathing() { isStart_ = false; }
    bool IsStart() const { return isStart_; }
    /// It swings around these angles from now on, first to a side that is drawn.
    void ResetCore(glm::vec2 angles);
    /// One physics step on an aim: pitch and yaw in degrees.
    void DoBreathing(glm::vec2& angles);

    const FieldList& Fields() const;

private:
    float time_ = 0;
    glm::vec2 core_{0}, side_{1};
    bool isSetCore_ = false, isStart_ = false;
};
