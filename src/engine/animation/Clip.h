#pragma once

#include "engine/animation/HeldThing.h"

namespace animation {

struct ClipEvent {
    float seconds; ///< Seconds from the start.
    std::string name;
    int number;
};

/// A movement, worked out in full: 30 poses for each second.
struct Clip {
    std::string name;
    float length = 1; ///< Seconds.
    bool loops = false;
    float speed = 0; ///< Metres a second at which the feet do not slide.
    std::vector<Pose> poses;
    HeldThing held;
    std::vector<ClipEvent> events; ///< In the order of time.

    Pose PoseAt(float seconds) const;
};

} // namespace animation
