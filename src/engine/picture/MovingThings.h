#pragma once

#include "engine/picture/SolidCorners.h"
#include "engine/picture/View.h"

namespace picture {

/// The things of one view, sent to the driver anew for each picture.
class MovingThings {
public:
    struct Range {
        std::size_t first = 0, count = 0; ///< Corners.
    };

    MovingThings();

    /// Leaves out what neither the camera nor the sun sees. `height` is that of the picture in pixels.
    void Gather(const View& view, const Frustum& seen, const Frustum& sunlit, int height);
    void Draw(Range range) const;

    Range Seen() const { return seen_; }
    Range CastingShadows() const { return casting_; }
    const std::vector<Range>& Outlined() const { return outlined_; }
    Range InHands() const { return inHands_; }

private:
    CornerBuffer buffer_;
    std::vector<SolidCorner> corners_; ///< Kept to save its memory.
    Range seen_, casting_, inHands_;
    std::vector<Range> outlined_;
};

} // namespace picture
