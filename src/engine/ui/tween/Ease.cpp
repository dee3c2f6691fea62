#include "engine/ui/tween/Ease.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace ui {

namespace {

/// The curves that leave slowly, in the order of Ease.
float In(int family, float t) {
    constexpr float back = 1.70158f;
    switch (family) {
    case 0: return 1 - std::cos(t * glm::half_pi<float>());
    case 1: return t * t;
    case 2: return t * t * t;
    case 3: return t * t * t * t;
    case 4: return t * t * t * t * t;
    case 5: return t <= 0 ? 0 : std::pow(2.f, 10 * (t - 1));
    case 6: return 1 - std::sqrt(std::max(0.f, 1 - t * t));
    case 7:
        return t <= 0 || t >= 1
                   ? t
                   : -std::pow(2.f, 10 * (t - 1)) * std::sin((t - 1.075f) * glm::two_pi<float>() / 0.3f);
    case 8: return t * t * ((back + 1) * t - back);
    default: break;
    }
    const float left = 1 - t; // a ball that bounces to rest, seen backwards
    constexpr float d = 2.75f;
    const auto arc = [&](float middle, float height) {
        const float way = left - middle / d;
        return 1 - (7.5625f * way * way + height);
    };
    if (left < 1 / d)
        return arc(0, 0);
    if (left < 2 / d)
        return arc(1.5f, 0.75f);
    return left < 2.5f / d ? arc(2.25f, 0.9375f) : arc(2.625f, 0.984375f);
}

} // namespace

float EaseShare(Ease ease, float time) {
    if (ease == Ease::Linear)
        return time;
    const int index = static_cast<int>(ease) - 1, family = index / 3;
    switch (index % 3) {
    case 0: return In(family, time);
    case 1: return 1 - In(family, 1 - time);
    default: return time < 0.5f ? In(family, time * 2) / 2 : 1 - In(family, 2 - time * 2) / 2;
    }
}

} // namespace ui
