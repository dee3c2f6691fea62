#pragma once

#include "engine/animation/figures/ClipKeys.h"
#include "engine/animation/figures/HeldThing.h"

namespace animation {

struct ClipEvent {
    float seconds; ///< from the start
    std::string name;
    int number;
};

/// A movement of a person or of the parts of an object, as its author wrote it.
/// content/clips/README.md describes the file.
struct Clip {
    std::string name;
    float length = 1; ///< seconds
    bool loops = false;
    bool together = false; ///< begins with its first key, wherever he stands
    float breaths = 0;     ///< in the whole clip
    float stride = 0;      ///< metres from one step of a foot to its next; 0 leaves the feet to their keys
    float grounded = 0.6f; ///< share of a stride in which a foot stands
    float lift = 0.1f;
    float apart = 0.08f;
    float speed = 0; ///< metres a second at which nothing slides; 0: it stays in its place
    std::array<Keys, channelCount> body; ///< of a person
    std::vector<PartKeys> parts;         ///< of children by their names
    HeldThing held;
    std::vector<ClipEvent> events; ///< in the order of time

    glm::vec4 At(Channel channel, float share) const;
    bool LeavesRightHand() const; ///< hanging and empty, so that it can carry something
    glm::vec4 FootAt(bool left, float share) const;
};

} // namespace animation
