#pragma once

#include "engine/ui/drawing/Shapes.h"

#include <glm/mat3x3.hpp>

namespace ui {

/// What an object does to itself on top of its place.
struct Pose {
    glm::vec2 pivot{0.5f}; ///< the point that stays, in shares of the size
    glm::vec2 scale{1};
    float turn = 0; ///< degrees, to the right
    float flip = 0; ///< degrees about the upright axis, seen with perspective
    bool operator==(const Pose&) const = default;
};

/// Where the points of an object lie on the screen, and how strongly it shows.
struct Frame {
    glm::mat3 toScreen{1}; ///< from points to pixels, counted from the upper left
    float sharp = 1;       ///< pixels a point has at rest: for this size pictures are drawn
    float alpha = 1;
    bool isGrey = false;
    bool isAtRest = true; ///< neither scaled nor turned: edges lie on whole pixels

    bool IsTurned() const { return toScreen[0][1] != 0 || toScreen[0][2] != 0; }
    glm::vec2 ToScreen(glm::vec2 point) const;
    glm::vec2 FromScreen(glm::vec2 pixel) const;
    /// The frame of a child at `place`; its points are `zoom` times as large as those outside.
    Frame Inside(const Rect& place, const Pose& pose, float zoom) const;
};

} // namespace ui
