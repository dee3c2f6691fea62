#include "engine/base/Ease.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace {

constexpr float pi = glm::pi<float>();

float Bounce(float time) { // falls and hops; this is the way out
    constexpr float n = 7.5625f, d = 2.75f;
    for (const auto [until, middle, height] :
         {std::array{1.f, 0.f, 0.f}, {2.f, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}}) {
        if (time < until / d)
            return n * (time - middle / d) * (time - middle / d) + height;
    }
    return n * (time - 2.625f / d) * (time - 2.625f / d) + 0.984375f;
}

/// The way in of each family, in the order of Ease.
float In(int family, float t) {
    switch (family) {
    case 0: return 1 - std::cos(t * pi / 2);
    case 1:
    case 2:
    case 3:
    case 4: return std::pow(t, static_cast<float>(family + 1));
    case 5: return t <= 0 ? 0 : std::pow(2.f, 10 * (t - 1));
    case 6: return 1 - std::sqrt(1 - t * t);
    case 7:
        return t <= 0 || t >= 1 ? t : -std::pow(2.f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
    case 8: return t * t * (2.70158f * t - 1.70158f);
    default: return 1 - Bounce(1 - t);
    }
}

} // namespace

float Eased(Ease ease, float time) {
    time = std::isnan(time) ? 1 : std::clamp(time, 0.f, 1.f);
    if (ease == Ease::Linear)
        return time;
    const int index = static_cast<int>(ease) - 1, family = index / 3;
    switch (index % 3) {
    case 0: return In(family, time);
    case 1: return 1 - In(family, 1 - time);
    default: return time < 0.5f ? In(family, 2 * time) / 2 : 1 - In(family, 2 - 2 * time) / 2;
    }
}
