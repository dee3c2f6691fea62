#include "engine/world/Clock.h"

#include <algorithm>

void Clock::Advance(double realSeconds) {
    const double gameSeconds = std::min(realSeconds, LongestFrame) * static_cast<double>(scale);
    ++frame;
    realDelta = static_cast<float>(realSeconds);
    delta = static_cast<float>(gameSeconds);
    realNow += realSeconds;
    now += gameSeconds;
    date = date.AddSeconds(realSeconds);
}
