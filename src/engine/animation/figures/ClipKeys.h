#pragma once

#include <glm/glm.hpp>

#include <array>
#include <string>
#include <vector>

namespace animation {

/// What can be keyed of a person. Feet and hands are led to a place, and the limbs follow.
enum class Channel {
    Hips,
    Pelvis,
    Chest,
    Head,
    FootLeft,
    FootRight,
    HandLeft,
    HandRight,
    ElbowLeft,
    ElbowRight,
    KneeLeft,
    KneeRight
};
inline constexpr std::size_t channelCount = 12;

struct Key {
    float at;        ///< share of the clip's length
    glm::vec4 value; ///< degrees for what turns, metres for what has a place
};
using Keys = std::vector<Key>; ///< in the order of time

/// Smoothly through all keys and never beyond them: a foot on the ground does not dip into it.
glm::vec4 ValueAt(const Keys& keys, float share, bool loops);

/// A child of the animated object, or one further below: `Box/Lid`.
struct PartKeys {
    enum class Kind { Place, Angles, Scale, Active };
    std::string part;
    Kind kind;
    Keys keys;
};

} // namespace animation
