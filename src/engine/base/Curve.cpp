#include "engine/base/Curve.h"

FIELDS(Curve, keys)
FIELDS(Curve::Key, time, value, in, out)

Curve Curve::Straight(float fromTime, float fromValue, float toTime, float toValue) {
    const float slope = toTime > fromTime ? (toValue - fromValue) / (toTime - fromTime) : 0;
    Curve curve;
    curve.keys = {{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}};
    return curve;
}

float Curve::At(float time) const {
    if (keys.empty())
        return 0;
    if (time >= keys.back().time)
        return keys.back().value;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin())
        return keys.front().value;
    const Key &a = *std::prev(next), &b = *next;
    const float length = b.time - a.time;
    const float t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.in;
}
