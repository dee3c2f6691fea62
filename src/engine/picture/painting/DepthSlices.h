#pragma once

#include "engine/picture/painting/View.h"

#include <span>
#include <vector>

namespace picture {

/// Part of the depth buffer that belongs to one view, 0 to 1.
struct DepthSlice {
    double from, to;
};

/// One for each view, the last one in front: so the weapon never cuts into a wall. The view of most layers
/// gets most of the depth.
std::vector<DepthSlice> SliceDepth(std::span<const View> views);

} // namespace picture
