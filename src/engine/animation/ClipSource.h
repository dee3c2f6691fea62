#pragma once

#include "engine/animation/Clip.h"
#include "engine/models/TextFile.h"

#include <array>

namespace animation {

/// What can be keyed. Feet and hands are led to a place, and the limbs follow.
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
    float at;        ///< Share of the clip's length.
    glm::vec4 value; ///< Degrees for what turns, metres for what has a place.
};

/// A clip as its author wrote it.
struct ClipSource {
    std::string name;
    float length = 1;
    bool loops = false;
    bool mirrors = false;  ///< The second half is the first one with left and right exchanged.
    float breaths = 0;     ///< In the whole clip.
    float stride = 0;      ///< Metres from one step of a foot to its next; 0 leaves the feet to their keys.
    float grounded = 0.6f; ///< Share of a stride in which a foot stands.
    float lift = 0.1f;
    float apart = 0.08f;
    std::array<std::vector<Key>, channelCount> keys;
    std::array<bool, channelCount> own{}; ///< Keyed here, not taken over from another clip.
    HeldThing held;
    std::vector<ClipEvent> events;

    void ReadLine(const models::TextLine& line); ///< One line below `clip ...`.
    void ReadHeldThing(const std::vector<std::string>& words);
    void AddMirroredHalf();
    glm::vec4 ValueAt(Channel channel, float at) const;
    glm::vec4 FootAt(bool left, float at) const;
};

/// Turns a source into poses: legs and arms are bent so that feet and hands come to their places.
Clip BuildClip(const ClipSource& source, const Skeleton& skeleton);

} // namespace animation
