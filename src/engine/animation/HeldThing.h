#pragma once

#include "engine/animation/Skeleton.h"

namespace animation {

/// Where what is held points to.
enum class Grip {
    OneHand,   ///< On, along the lower arm.
    BothHands, ///< From the right hand to the left one.
    Aimed,     ///< Where the eyes look over it.
};

/// What somebody holds while a clip plays.
struct HeldThing {
    std::string model; ///< Empty: nothing.
    std::string settings;
    Grip grip = Grip::OneHand;
};

/// The place of a thing whose handle is at its origin and whose z axis points ahead.
glm::mat4 PlaceHeld(const Skeleton& skeleton, const Pose& pose, Grip grip);

/// From the elbow to what a hand holds, in metres.
inline constexpr float elbowToGrip = 0.31f;

} // namespace animation
