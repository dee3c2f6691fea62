/*
 * Answers where a channel of a clip is at a given share of its length. Keys decide where there are
 * some, a rest position where there are none. Feet are the exception: with a stride their path is
 * computed from it, and their keys are ignored.
 */
#include "engine/animation/figures/Clip.h"

#include <algorithm>
#include <cmath>

#include <glm/gtc/constants.hpp>

namespace animation {

glm::vec4 Clip::At(Channel channel, float share) const {
    static constexpr std::array<glm::vec4, channelCount> rest{{{0, 0, 0, 0},
                                                               {0, 0, 0, 0},
                                                               {0, 0, 0, 0},
                                                               {0, 0, 0, 0},
                                                               {-0.12f, 0, 0.03f, 0},
                                                               {0.13f, 0, -0.02f, 0},
                                                               {-0.25f, 0.85f, 0.06f, 0},
                                                               {0.25f, 0.85f, 0.06f, 0},
                                                               {-0.5f, -0.2f, -1, 0},
                                                               {0.5f, -0.2f, -1, 0},
                                                               {-0.18f, 0, 1, 0},
                                                               {0.18f, 0, 1, 0}}};
    const auto index = static_cast<std::size_t>(channel);
    return body[index].empty() ? rest[index] : ValueAt(body[index], share, loops);
}

// A clip without keys for the right hand passes as well, since `all_of` holds for an empty list.
bool Clip::LeavesRightHand() const {
    return held.model.empty() && held.grip == Grip::OneHand &&
           std::ranges::all_of(body[static_cast<std::size_t>(Channel::HandRight)],
                               [](const Key& key) { return key.value.y < 1; });
}

/// On the ground a foot moves back as fast as the body moves on, from heel to ball; in the air it swings
/// forwards.
glm::vec4 Clip::FootAt(bool left, float share) const {
    if (stride == 0)
        return At(left ? Channel::FootLeft : Channel::FootRight, share);
    // The right foot runs half a cycle apart from the left. `reach` is half the way a foot covers
    // on the ground: a stride of 1 with 0.6 grounded gives 0.3, so it lands 0.3 ahead and leaves
    // 0.3 behind.
    const float phase = left ? share : std::fmod(share + 0.5f, 1.f), reach = stride * grounded / 2;
    const float side = left ? -apart : apart;
    const auto smooth = [](float from, float to, float x) {
        const float t = std::clamp((x - from) / (to - from), 0.f, 1.f);
        return t * t * (3 - 2 * t);
    };
    // Pitch in degrees, growing with the stride: 48 at a stride of 1.
    const float heelOff = 30 + 18 * stride, toesUp = -20;
    if (phase < grounded) {
        // The toes come down in the first fifth of the stand, and the heel rises from 0.55 on.
        const float u = phase / grounded;
        return {side, 0, reach * (1 - 2 * u),
                toesUp * (1 - smooth(0, 0.2f, u)) + heelOff * smooth(0.55f, 1, u)};
    }
    const float u = (phase - grounded) / (1 - grounded), u2 = u * u, u3 = u2 * u;
    // The speed on the ground, converted to the time in the air: -0.4 for a stride of 1 with 0.6
    // grounded. The cubic below has this slope at both ends, so the foot leaves and lands without
    // a jerk.
    const float pace = -stride * (1 - grounded);
    const float forwards =
        -reach * (2 * u3 - 3 * u2 + 1) + reach * (3 * u2 - 2 * u3) + pace * (2 * u3 - 3 * u2 + u);
    // The exponent moves the highest point forward to about 0.42 of the swing; the height is 0 at
    // both ends. The pitch ends at `toesUp`, where the next stand begins.
    return {side, lift * std::sin(glm::pi<float>() * std::pow(u, 0.8f)), forwards,
            glm::mix(heelOff, toesUp, smooth(0, 0.85f, u))};
}

} // namespace animation
