#pragma once

#include "engine/base/Curve.h"

#include <functional>

/// A pose of the weapon in hand, and how it leaves it for another.
struct TransInfo {
    // Authored.
    glm::vec3 pos{0}, rot{0};                      ///< in the hands; degrees
    float waitTime = 0, loopTime = 0, endTime = 0; ///< seconds of waiting, moving and resting
    Curve curve;                                   ///< share of the way over the share of the moving time

    std::function<void()> startAct; ///< when the weapon begins to leave this pose
    std::function<void()> endAct;   ///< when it has come to this pose

    void AddEvent(std::function<void()> act1, std::function<void()> act2);
    float GetCurveValue(float t) const { return curve.At(t); }
    /// The time at which the curve comes within 0.01 of a value; the last one tried when it never does, and
    /// 0.5 for "not a number".
    float GetCurveXbyY(float y) const;

    const FieldList& Fields() const;
};
