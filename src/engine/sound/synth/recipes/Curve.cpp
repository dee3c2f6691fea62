#include "engine/sound/synth/recipes/Recipe.h"

#include <algorithm>
#include <cmath>

namespace sound {

float Curve::At(float time) const {
    std::size_t i = 0;
    while (i + 1 < points.size() && points[i + 1].time <= time)
        ++i;
    const Point a = points[i], b = points[std::min(i + 1, points.size() - 1)];
    if (b.time <= a.time || time <= a.time)
        return a.value;
    const float share = (time - a.time) / (b.time - a.time);
    return a.value * b.value > 0 ? a.value * std::pow(b.value / a.value, share)
                                 : a.value + (b.value - a.value) * share;
}

} // namespace sound
