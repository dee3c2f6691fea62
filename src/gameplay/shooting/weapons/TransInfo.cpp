/*
 * Stores a pose's callbacks and searches its curve backwards by halving, which needs a curve that
 * only rises or only falls.
 */
#include "gameplay/shooting/weapons/TransInfo.h"

#include <cmath>

FIELDS(TransInfo, pos, rot, waitTime, loopTime, endTime, curve)

void TransInfo::AddEvent(std::function<void()> act1, std::function<void()> act2) {
    startAct = std::move(act1);
    endAct = std::move(act2);
}

float TransInfo::GetCurveXbyY(float y) const {
    constexpr int mostTries = 20;
    constexpr double closeEnough = 0.01;
    const bool falls = curve.At(0) > curve.At(1);
    float above = falls ? 0 : 1, below = falls ? 1 : 0; ///< where the curve lies above y, and below it
    float x = 0.5f;
    for (int tries = 1; tries < mostTries; ++tries) {
        const float value = curve.At(x);
        if (std::isnan(y) || std::abs(static_cast<double>(value) - y) <= closeEnough)
            break;
        (value > y ? above : below) = x;
        // On a straight rising curve, 0.25 is found at the second try: 0.5 lies above it, so x
        // becomes 0.25.
        x = (above + below) / 2;
    }
    return x;
}
