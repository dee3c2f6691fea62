/*
 * Finds the pose at a given time by mixing the two stored poses around it.
 */
#include "engine/animation/Clip.h"

#include <algorithm>
#include <cmath>

namespace animation {

Pose Clip::PoseAt(float seconds) const {
    const auto count = static_cast<float>(poses.size());
    // A loop has one more step, from last to first: at 0.875 of four poses it mixes 3 and 0
    // evenly.
    float frame = seconds / length * (loops ? count : count - 1);
    frame = loops ? frame - std::floor(frame / count) * count : std::clamp(frame, 0.f, count - 1);
    const auto from = std::min(static_cast<std::size_t>(frame), poses.size() - 1);
    const std::size_t to = from + 1 < poses.size() ? from + 1 : loops ? 0 : from;
    return Mix(poses[from], poses[to], frame - static_cast<float>(from));
}

} // namespace animation
