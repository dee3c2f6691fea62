/*
 * Interpolates between the two keys around a share with a cubic for each of the four components,
 * taking the slopes from the keys further out.
 */
#include "engine/animation/figures/ClipKeys.h"

#include <algorithm>

namespace animation {

namespace {

float Between(const Key& before, const Key& from, const Key& to, const Key& after, int part, float at) {
    const auto slope = [part](const Key& a, const Key& b) {
        return b.at > a.at ? (b.value[part] - a.value[part]) / (b.at - a.at) : 0;
    };
    const float s = slope(from, to), length = to.at - from.at;
    // The harmonic mean: slopes 1 and 3 give 1.5. Where the direction turns or one side is flat
    // the slope is 0, which keeps the curve from overshooting the key.
    const auto tangent = [](float a, float b) { return a * b <= 0 ? 0.f : 2 * a * b / (a + b); };
    const float m0 = tangent(slope(before, from), s), m1 = tangent(s, slope(to, after));
    const float t = length > 0 ? (at - from.at) / length : 0, t2 = t * t, t3 = t2 * t;
    return from.value[part] * (2 * t3 - 3 * t2 + 1) + to.value[part] * (3 * t2 - 2 * t3) +
           length * (m0 * (t3 - 2 * t2 + t) + m1 * (t3 - t2));
}

} // namespace

// Needs at least one key; Clip::At asks only if there is one.
glm::vec4 ValueAt(const Keys& keys, float share, bool loops) {
    const auto count = static_cast<int>(keys.size());
    if (count == 1)
        return keys[0].value;
    const auto key = [&](int i) {
        if (!loops)
            return keys[static_cast<std::size_t>(std::clamp(i, 0, count - 1))];
        Key turn = keys[static_cast<std::size_t>((i + count) % count)];
        // Keys beyond an end come from the neighbouring round. With keys at 0 and 0.5, a share of
        // 0.75 lies halfway between 0.5 and the first key, moved to 1.
        turn.at += i < 0 ? -1.f : i >= count ? 1.f : 0.f;
        return turn;
    };
    int next = 0;
    while (next < count && keys[static_cast<std::size_t>(next)].at <= share)
        ++next;
    glm::vec4 result;
    for (int part = 0; part < 4; ++part)
        result[part] = Between(key(next - 2), key(next - 1), key(next), key(next + 1), part, share);
    return result;
}

} // namespace animation
