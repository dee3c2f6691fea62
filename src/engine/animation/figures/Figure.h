#pragma once

#include "engine/animation/figures/Clip.h"
#include "engine/animation/figures/Skeleton.h"

#include <unordered_map>

namespace animation {

/// The clips worked out for one build of body: 30 poses for each second, made when a clip first plays. Hands
/// keep their distance from a wide body, and what two hands hold stays in both.
class Figure {
public:
    explicit Figure(const Skeleton& skeleton) : skeleton(skeleton) {}

    const Skeleton skeleton;

    Pose PoseOf(const Clip& clip, float seconds);
    const std::vector<Pose>& PosesOf(const Clip& clip);

private:
    std::unordered_map<const Clip*, std::vector<Pose>> poses_;
};

} // namespace animation
