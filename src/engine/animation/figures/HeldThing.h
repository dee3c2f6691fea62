#pragma once

#include "engine/animation/figures/Skeleton.h"

namespace animation {

/// Where what is held points to.
enum class Grip {
    OneHand,   ///< on, along the lower arm
    BothHands, ///< from the right hand to the left one
    Aimed,     ///< where the eyes look over it
    Hanging,   ///< ahead, and upright below the hand
    LeftHand,  ///< on the left one, along its arm
};

/// What somebody holds while a clip plays.
struct HeldThing {
    std::string model; ///< as in `hands/phone`; empty: nothing of its own
    std::string settings;
    Grip grip = Grip::OneHand;
    bool operator==(const HeldThing&) const = default;
};

/// The place of a thing whose handle is at its origin and whose z axis points ahead.
Placement PlaceHeld(const BonePlacements& bones, Grip grip);

/// From the elbow to what a hand holds, in metres.
inline constexpr float elbowToGrip = 0.31f;

} // namespace animation
