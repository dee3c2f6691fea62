/*
 * Collects boxes of changed space until telling them apart no longer pays, and then stands for
 * everywhere, which no later `Add` undoes.
 */
#include "engine/picture/solid/Changes.h"

#include <algorithm>

namespace picture {

namespace {

constexpr std::size_t mostChanges = 12;
constexpr float largestChange = 40; ///< Metres from the middle of a box to its corners.

} // namespace

Changes Changes::Everywhere() {
    Changes changes;
    changes.isEverywhere_ = true;
    return changes;
}

void Changes::Add(Box box) {
    if (isEverywhere_)
        return;
    const auto touching = std::ranges::find_if(boxes_, [&](const Box& other) { return box.Touches(other); });
    if (touching != boxes_.end()) {
        box.Add(touching->low);
        box.Add(touching->high);
        boxes_.erase(touching);
    }
    boxes_.push_back(box);
    // The thirteenth box is one too many. `Everywhere` holds no boxes, so the old ones are dropped
    // here.
    if (boxes_.size() > mostChanges || box.Radius() > largestChange)
        *this = Everywhere();
}

void Changes::Add(const Changes& others) {
    if (others.isEverywhere_)
        *this = Everywhere();
    // Goes through the other `Add`, so boxes merge and the limits hold here too.
    for (const Box& box : others.boxes_)
        Add(box);
}

} // namespace picture
